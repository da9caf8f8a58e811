using SeasonalContent;

namespace Zorvik.UI;

/// <summary>All tiers of a car event at a glance. A press leads to one of them.</summary>
public sealed class NavigatorUI : Component
{
    [Authored] internal NavigatorTierUI _tierTemplate = null!;
    [Authored] internal Label _completionText = null!;

    /// <summary>What it holds first stays behind the tiers.</summary>
    [Authored] internal UiRect _tileZone = null!;

    private readonly List<NavigatorTierUI> _tiers = [];
    private Listeners<Action<NavigatorTierUI>> _tierClickedEvent;

    public event Action<NavigatorTierUI> TierClickedEvent { add => _tierClickedEvent.Add(value); remove => _tierClickedEvent.Remove(value); }

    /// <summary>In percent, rounded up after each step, so that 3 of 5 read 61.</summary>
    public static int ComputeCompletion(int finished, int total) => total == 0 ? 0 : (int)MathF.Ceiling((float)finished / total * 100f);

    public void Init(CarEventDescription description, CarEventUI screen, List<TierUI> tiers)
    {
        Transform? last = _tileZone.ChildCount > 0 ? _tileZone.GetChild(0) : null;
        foreach (TierUI tier in tiers)
        {
            NavigatorTierUI mark = Clone(_tierTemplate, _tileZone);
            mark.Init(description, screen, tier);
            mark.TierClickedEvent += OnTierClicked;
            mark.SceneObject.SetActive(true);
            _tiers.Add(mark);
        }
        last?.SetAsLastSibling();
        ShowCompletion();
    }

    public void Refresh()
    {
        _tiers.ForEach(static tier => tier.Refresh());
        ShowCompletion();
    }

    protected override void OnDestroy()
    {
        foreach (NavigatorTierUI tier in _tiers) tier.TierClickedEvent -= OnTierClicked;
        _tiers.Clear();
        _tierClickedEvent = default;
    }

    private void OnTierClicked(NavigatorTierUI tier) => _tierClickedEvent.Alive?.Invoke(tier);

    private void ShowCompletion()
    {
        NavigatorRaceUI[] races = [.. _tiers.SelectMany(static tier => tier.Races)];
        _completionText.Text = $"{ComputeCompletion(races.Count(static race => race.CurrentState == ICarEventStepUI.State.Finished), races.Length)}%";
    }
}

/// <summary>One tier, with a light for each of its races.</summary>
public sealed class NavigatorTierUI : ICarEventStepUI
{
    [Authored] internal NavigatorRaceUI _raceTemplate = null!;
    [Authored] internal Color _normalColor = Color.Black, _currentTierColor = Color.White, _normalTextColor = Color.White, _currentTierTextColor = Color.Black;
    [Authored] internal Button _tierButton = null!;

    /// <summary>Tells that the tier is closed or done.</summary>
    [Authored] internal Image _stateIcon = null!;
    [Authored] internal Sprite? _lockedSprite, _finishedSprite;

    /// <summary>Holds "%%count%%".</summary>
    [Authored] internal LocalizedRichText _tierLabelLocalization = null!;
    [Authored] internal Label _tierLabel = null!;

    /// <summary>Holds the lights.</summary>
    [Authored] internal UiRect _raceZone = null!;

    private readonly List<NavigatorRaceUI> _races = [];
    private TierUI? _tier;
    private Listeners<Action<NavigatorTierUI>> _tierClickedEvent;

    public event Action<NavigatorTierUI> TierClickedEvent { add => _tierClickedEvent.Add(value); remove => _tierClickedEvent.Remove(value); }

    public TierUI Tier => _tier!;
    public List<NavigatorRaceUI> Races => _races;

    public void Init(CarEventDescription description, CarEventUI screen, TierUI tier)
    {
        Init(description, screen);
        _tier = tier;
        _tierLabelLocalization.AddReplacementString("%%count%%", $"{tier.TierNumber + 1}");
        foreach (RaceUI race in tier.RaceTiles)
        {
            NavigatorRaceUI light = Clone(_raceTemplate, _raceZone);
            light.Init(description, screen, race);
            light.SceneObject.SetActive(true);
            _races.Add(light);
        }
        SetState(tier.CurrentState);
    }

    public override void Refresh()
    {
        SetState(Tier.CurrentState);
        _races.ForEach(static race => race.Refresh());
    }

    public override void SetState(State state)
    {
        base.SetState(state);
        bool isCurrent = state == State.Current;
        _stateIcon.SceneObject.SetActive(!isCurrent);
        if (!isCurrent)
        {
            _stateIcon.Sprite = state switch
            {
                State.Locked => _lockedSprite,
                State.Finished => _finishedSprite,
                _ => throw new ArgumentOutOfRangeException(nameof(state), state, null),
            };
        }
        _tierLabel.Color = isCurrent ? _currentTierTextColor : _normalTextColor;
        StateColors colors = _tierButton.Colors;
        colors.Normal = colors.Highlighted = isCurrent ? _currentTierColor : _normalColor;
        _tierButton.Colors = colors;
    }

    /// <summary>Bound to its button.</summary>
    public void OnClic() => _tierClickedEvent.Alive?.Invoke(this);

    protected override void OnDestroy()
    {
        _races.Clear();
        (_tier, _tierClickedEvent) = (null, default);
        base.OnDestroy();
    }
}

/// <summary>One race.</summary>
public sealed class NavigatorRaceUI : ICarEventStepUI
{
    /// <summary>Colours by the race's state.</summary>
    [Authored] internal Color[] _stateColors = new Color[Enum.GetValues<State>().Length];
    [Authored] internal Image _raceTile = null!;

    private RaceUI? _race;

    public void Init(CarEventDescription description, CarEventUI screen, RaceUI race)
    {
        Init(description, screen);
        _race = race;
        Refresh();
    }

    public override void Refresh() => SetState(_race!.CurrentState);

    public override void SetState(State state)
    {
        base.SetState(state);
        _raceTile.Color = _stateColors[(int)state];
    }

    protected override void OnDestroy()
    {
        _race = null;
        base.OnDestroy();
    }
}
