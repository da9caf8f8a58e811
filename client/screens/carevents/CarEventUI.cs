using System.Collections;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The way through an event: its tiers with their races and prizes side by side, and the car that gets cheaper with each of them.</summary>
public sealed partial class CarEventUI : ICarEventMenu
{
    [Authored] internal CarPanelUI _carPanel = null!;
    [Authored] internal TierUI _tierTemplate = null!;
    [Authored] internal UiRect _tiersParent = null!;
    [Authored] internal LocalizedRichText _eventTitle = null!;
    [Authored] internal Label _timeLeftText = null!;

    /// <summary>Its beginning is where the screen lies when it is open.</summary>
    [Authored] internal RectTranslator _translateAnim = null!;
    [Authored] internal ScrollView _scroll = null!;
    [Authored] internal NavigatorUI _navigator = null!;
    [Authored] internal Image _constructorLogo = null!;

    /// <summary>All that comes and goes with the screen.</summary>
    [Authored] internal SceneObject _menuRoot = null!;

    private readonly List<TierUI> _tiers = [];
    private readonly ChampionshipDiapoLoader _logo = new();
    private Routine? _motion;

    /// <summary>By the number of finished tiers.</summary>
    public Dictionary<int, ConsumablesDictionary> CarPrices { get; private set; } = [];

    /// <summary>Lent by the event.</summary>
    public QuorVehicleProfile? CarProfile => CarEventProfile.Vehicles.Find(static _ => true);

    /// <summary>So many are finished.</summary>
    public int CurrentTierIndex => CarEventDesc.ComputeTierIndexFromRaceIndex(CarEventProfile.CurrentRaceIndex);

    private RaceUI? CurrentRace => _tiers.SelectMany(static tier => tier.RaceTiles).ElementAtOrDefault(CarEventProfile.CurrentRaceIndex);

    /// <summary>How much less the one price is, over all currencies, in percent. Fractions are dropped, so that a fifth less reads 19.</summary>
    public static int ComputeRebate(ConsumablesDictionary? currentPrices, ConsumablesDictionary? originalPrices)
    {
        float mean = 0f;
        int count = 0;
        foreach ((Consumable currency, float full) in originalPrices ?? [])
        {
            count++;
            mean = mean * (count - 1) / count + (1f - (currentPrices?.GetValueOrDefault(currency) ?? 0f) / full) / count;
        }
        return (int)(mean * 100f);
    }

    public override void Bind(CarEventAgent agent)
    {
        base.Bind(agent);
        _eventTitle.AddReplacementString("%%carName%%", CarName);
        CarPrices = CarEventDesc.ComputeGoalVehiclePricesByCompletedTiers();
        foreach (CarEventTierDescription description in CarEventDesc.RacingTiers)
        {
            TierUI tier = Clone(_tierTemplate, _tiersParent);
            tier.Init(this, description, CarName);
            tier.SceneObject.SetActive(true);
            _tiers.Add(tier);
        }
        _navigator.Init(this, _tiers);
        _carPanel.Init(this, CarName);
    }

    /// <summary>Bound to the button beside the map. The event's icon opens it too.</summary>
    public void Show()
    {
        if (!_menuRoot.ActiveSelf) MenuContext.MenuContextManager.PushContext(new CarEventMenuContext(this));
    }

    public override SceneObject? GetFirstSelectable() => (CurrentRace is { } race ? race._button : _carPanel._buyButton).SceneObject;

    internal void Open()
    {
        _menuRoot.SetActive(true);
        Refresh();
        _tiers.ForEach(static tier => tier.LoadImages());
        _carPanel.LoadImage();
        _logo.BeginLoadDiapoSprite(_constructorLogo, CarEventDesc.UISettings.ConstructorLogo);
        Move(SlideIn());
    }

    internal void Hide()
    {
        EndPaying();
        Move(SlideOut());
    }

    internal void Refresh()
    {
        _tiers.ForEach(static tier => tier.Refresh());
        _navigator.Refresh();
        _carPanel.Refresh();
    }

    protected override void ShowTimeLeft(string time)
    {
        base.ShowTimeLeft(time);
        _timeLeftText.Text = time;
    }

    protected override void OnDestroy()
    {
        _scrolling?.Kill();
        if (_menuRoot.ActiveSelf) UnloadImages();
        base.OnDestroy();
    }

    private void Move(IEnumerator motion)
    {
        if (_motion is { } running) StopRoutine(running);
        _motion = StartRoutine(motion);
    }

    private IEnumerator SlideIn()
    {
        _translateAnim.ForceEndPosition();
        // The strip is as long as what lies in it only then.
        yield return null;
        _scroll.Rebuild();
        // Whatever was selected meanwhile didn't know its place.
        _scrolling?.Kill();
        if (FindPlace() is { } place) _scroll.FocusOnItemCenter(place);
        _translateAnim.PlayBack();
        while (_translateAnim.IsMoving()) yield return null;
        yield return PayTiers();
    }

    private IEnumerator SlideOut()
    {
        _translateAnim.Play();
        while (_translateAnim.IsMoving()) yield return null;
        UnloadImages();
        _menuRoot.SetActive(false);
    }

    private void UnloadImages()
    {
        _tiers.ForEach(static tier => tier.UnloadImages());
        _carPanel.UnloadImage();
        _logo.UnloadDiapoSprite();
    }
}

/// <summary>The event lies over the map.</summary>
public sealed class CarEventMenuContext(CarEventUI handler) : MenuContext(handler, ownerContext: null)
{
    public override void OnContextPushed()
    {
        (Handler as CarEventUI)?.Open();
        base.OnContextPushed();
    }

    public override void OnRemove()
    {
        (Handler as CarEventUI)?.Hide();
        base.OnRemove();
        // What is on its way out can't be pressed.
        if (EventSystem.Current is { IsSelecting: false } events) events.Select(null);
    }

    public override void SetupHelpBar() => ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);
}
