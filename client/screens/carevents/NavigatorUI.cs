using SeasonalContent;

namespace Zorvik.UI;

/// <summary>An overview of all tiers of a car event. Pressing a tier scrolls to it.</summary>
public sealed class NavigatorUI : Component
{
    [Authored]
    internal NavigatorTierUI _tierTemplate = null!;

    [Authored]
    internal Label _completionText = null!;

    /// <summary>Parent of the tiers. Its first child, the completion text, is moved after them.</summary>
    [Authored]
    internal UiRect _tileZone = null!;

    private readonly List<NavigatorTierUI> _tiers = [];
    private Listeners<Action<NavigatorTierUI>> _tierClickedEvent;

    public event Action<NavigatorTierUI> TierClickedEvent
    {
        add => _tierClickedEvent.Add(value);
        remove => _tierClickedEvent.Remove(value);
    }

    /// <summary>Returns the completion in percent, rounded up. Because of rounding errors 3 of 5 gives 61.</summary>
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
        foreach (NavigatorTierUI tier in _tiers)
            tier.TierClickedEvent -= OnTierClicked;
        _tiers.Clear();
        _tierClickedEvent = default;
    }

    private void OnTierClicked(NavigatorTierUI tier) => _tierClickedEvent.Alive?.Invoke(tier);

    private void ShowCompletion()
    {
        NavigatorRaceUI[] races = [.. _tiers.SelectMany(static tier => tier.Races)];
        _completionText.Text =
            $"{ComputeCompletion(races.Count(static race => race.CurrentState == ICarEventStepUI.State.Finished), races.Length)}%";
    }
}

/// <summary>One tier, with a marker for each of its races.</summary>
public sealed class NavigatorTierUI : ICarEventStepUI
{
    [Authored]
    internal NavigatorRaceUI _raceTemplate = null!;

    [Authored]
    internal Color _normalColor = Color.Black;

    [Authored]
    internal Color _currentTierColor = Color.White;

    [Authored]
    internal Color _normalTextColor = Color.White;

    [Authored]
    internal Color _currentTierTextColor = Color.Black;

    [Authored]
    internal Button _tierButton = null!;

    /// <summary>Shows that the tier is locked or finished.</summary>
    [Authored]
    internal Image _stateIcon = null!;

    [Authored]
    internal Sprite _lockedSprite = null!;

    [Authored]
    internal Sprite _finishedSprite = null!;

    /// <summary>Text with the placeholder "%%count%%".</summary>
    [Authored]
    internal LocalizedRichText _tierLabelLocalization = null!;

    [Authored]
    internal Label _tierLabel = null!;

    /// <summary>Parent of the markers.</summary>
    [Authored]
    internal UiRect _raceZone = null!;

    private readonly List<NavigatorRaceUI> _races = [];
    private TierUI? _tier;
    private Listeners<Action<NavigatorTierUI>> _tierClickedEvent;

    public event Action<NavigatorTierUI> TierClickedEvent
    {
        add => _tierClickedEvent.Add(value);
        remove => _tierClickedEvent.Remove(value);
    }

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

    /// <summary>Bound to the tier's button.</summary>
    public void OnClic() => _tierClickedEvent.Alive?.Invoke(this);

    protected override void OnDestroy()
    {
        _races.Clear();
        _tier = null;
        _tierClickedEvent = default;
        base.OnDestroy();
    }
}

/// <summary>The marker of one race.</summary>
public sealed class NavigatorRaceUI : ICarEventStepUI
{
    /// <summary>Colours by the race's state.</summary>
    [Authored]
    internal Color[] _stateColors = new Color[Enum.GetValues<State>().Length];

    [Authored]
    internal Image _raceTile = null!;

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
