namespace Zorvik.UI;

/// <summary>All tiers of a car event at a glance. A press leads to one of them.</summary>
public sealed class NavigatorUI : Component
{
    [Authored] internal NavigatorTierUI _tierTemplate = null!;
    [Authored] internal Label _completionText = null!;
    [Authored] internal UiRect _tileZone = null!;

    private readonly List<NavigatorTierUI> _tiers = [];

    /// <summary>In percent, rounded up after each step, so that 3 of 5 read 61.</summary>
    public static int ComputeCompletion(int finished, int total) => total == 0 ? 0 : (int)MathF.Ceiling((float)finished / total * 100f);

    public void Init(CarEventUI screen, List<TierUI> tiers)
    {
        foreach (TierUI tier in tiers)
        {
            NavigatorTierUI mark = Clone(_tierTemplate, _tileZone);
            mark.Init(screen, tier);
            mark.SceneObject.SetActive(true);
            _tiers.Add(mark);
        }
    }

    public void Refresh()
    {
        _tiers.ForEach(static tier => tier.Refresh());
        RaceUI[] races = [.. _tiers.SelectMany(static tier => tier.Tier.RaceTiles)];
        _completionText.Text = $"{ComputeCompletion(races.Count(static race => race.CurrentState == ICarEventStepUI.State.Finished), races.Length)}%";
    }
}

/// <summary>One tier, with a light for each of its races.</summary>
public sealed class NavigatorTierUI : ICarEventStepUI
{
    [Authored] internal Image _raceTemplate = null!;
    [Authored] internal Color _normalColor = Color.Black, _currentTierColor = Color.White, _normalTextColor = Color.White, _currentTierTextColor = Color.Black;
    [Authored] internal Image _ground = null!;
    [Authored] internal UiRect _races = null!;
    [Authored] internal LocalizedRichText _tierLabelLocalization = null!;

    /// <summary>By a race's state.</summary>
    [Authored] internal Color[] _stateColors = new Color[3];

    private readonly List<Image> _lights = [];
    private CarEventUI _screen = null!;

    public TierUI Tier { get; private set; } = null!;

    public void Init(CarEventUI screen, TierUI tier)
    {
        (_screen, Tier) = (screen, tier);
        _tierLabelLocalization.AddReplacementString("%%count%%", $"{tier.TierNumber + 1}");
        foreach (RaceUI _ in tier.RaceTiles)
        {
            Image light = Clone(_raceTemplate, _races);
            light.SceneObject.SetActive(true);
            _lights.Add(light);
        }
    }

    public void Refresh()
    {
        SetState(Tier.CurrentState);
        for (int i = 0; i < _lights.Count; i++) _lights[i].Color = _stateColors[(int)Tier.RaceTiles[i].CurrentState];
    }

    public override void SetState(State state)
    {
        base.SetState(state);
        _ground.Color = state == State.Current ? _currentTierColor : _normalColor;
        _tierLabelLocalization.GetLabel()!.Color = state == State.Current ? _currentTierTextColor : _normalTextColor;
    }

    /// <summary>Bound to its button.</summary>
    public void OnClic() => _screen.FocusOnTier(Tier);
}
