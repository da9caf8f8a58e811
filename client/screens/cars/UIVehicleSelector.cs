using System.Globalization;
using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The input with which a car was dragged out of the row.</summary>
public enum CarDragControlStyle
{
    Touch = 0,
    Stick = 1,
}

/// <summary>A row of cars from which the player selects one. Shows the statistics of the selected car.</summary>
public partial class UIVehicleSelector : Component
{
    [Authored]
    internal VehicleSelectorParameters? _vehicleSelectorParameters;

    /// <summary>The scrolled row, with one element for each car. Without the row or <see cref="_content"/>, the first car is selected.</summary>
    [Authored]
    internal ScrollRectSnap? _scrollRectCar;

    [Authored]
    internal GridLayoutGroupDynamic? _content;

    [Authored]
    internal DragIntention? _dragIntention;

    /// <summary>Plays a sound when another car is selected.</summary>
    [Authored]
    internal UISoundPlayer? _soundPlayer;

    [Authored]
    internal SoundClip? _soundScroll;

    /// <summary>Contains the controls for switching cars.</summary>
    [Authored]
    internal UiRect? _panelToActiveWhenMoreThanOneItem;

    [Authored]
    internal UIVehicleSelectorCarDealersHub? _carDealersHub;

    /// <summary>Sorts the row.</summary>
    private static readonly SelectorVehiclesComparer _vehiclesComparer = new();

    private List<QuorVehicleProfile> _diplayedVehicles = [];
    private QuorVehicleProfile? _selectedProfile;
    private QuorVehicleProfile? _defaultSelectedProfile;
    private int _selectedElement;
    private bool _useDefaultSelectedModelInstead;
    private RoadType _targetedRoadType;
    private Listeners<CarUpdatedEvent> _carUpdatedEvent;
    private Listeners<CarDraggedOutEvent> _carDraggedOutEvent;

    public delegate void CarUpdatedEvent(VehicleStatistics vehicleStatistics);
    public delegate void CarDraggedOutEvent(QuorVehicleProfile? vehicleProfile, CarDragControlStyle controlStyle);

    /// <summary>Raised when the details of the selected car have been updated.</summary>
    public event CarUpdatedEvent CarUpdated
    {
        add => _carUpdatedEvent.Add(value);
        remove => _carUpdatedEvent.Remove(value);
    }

    public event CarDraggedOutEvent CarDraggedOut
    {
        add => _carDraggedOutEvent.Add(value);
        remove => _carDraggedOutEvent.Remove(value);
    }

    /// <summary>Owner of the cars, or null for another player's car and in split-screen races.</summary>
    public IJobsOwnerProfile? OwnerProfile { get; private set; }
    public IReadOnlyList<QuorVehicleProfile> DisplayedVehicles => _diplayedVehicles;
    public QuorVehicleProfile? SelectedProfile => _selectedProfile;
    public int SelectorCurrentElementId => _selectedElement;
    public UIVehicleSelectorFilter? Filter { get; private set; }

    public List<QuorVehicleProfile> GetVehicleProfileList() => _diplayedVehicles;

    public int GetVehicleProfileNumber() => _diplayedVehicles.Count;

    /// <summary>Sorts a list of cars in the order of the row.</summary>
    internal static void Sort(List<QuorVehicleProfile> cars) => cars.Sort(_vehiclesComparer);

    /// <param name="displayedVehicles">The cars to show. Without a filter, this list itself is sorted.</param>
    /// <param name="targetedRoadType">Road type for which the statistics are computed.</param>
    /// <param name="defaultSelectedProfile">The car that is selected first, if it's in the list.</param>
    /// <param name="useDefaultSelectedModelInstead">Whether to select the first car of the same model instead.</param>
    public virtual void Display(
        IJobsOwnerProfile? ownerProfile,
        List<QuorVehicleProfile> displayedVehicles,
        RoadType targetedRoadType,
        QuorVehicleProfile? defaultSelectedProfile,
        bool useDefaultSelectedModelInstead,
        UIVehicleSelectorFilter? filter,
        bool forceStatisticsRefreshing,
        bool showWearBar
    )
    {
        if (targetedRoadType != _targetedRoadType || forceStatisticsRefreshing)
            RemoveStatistics();
        OwnerProfile = ownerProfile;
        _targetedRoadType = targetedRoadType;
        Filter = filter;
        _showWearBar = showWearBar;
        _defaultSelectedProfile = defaultSelectedProfile;
        _useDefaultSelectedModelInstead = useDefaultSelectedModelInstead;
        if (filter is not null)
            displayedVehicles = FilterDisplayedVehicles(displayedVehicles, filter);
        displayedVehicles.Sort(_vehiclesComparer);
        InitVehicles(displayedVehicles);
        if (IsActiveAndEnabled)
            RefreshContents();
    }

    /// <summary>Returns the matching cars in their original order.</summary>
    public static List<QuorVehicleProfile> FilterDisplayedVehicles(
        IEnumerable<QuorVehicleProfile> rawVehicles,
        UIVehicleSelectorFilter filter
    ) => [.. rawVehicles.Where(filter.Validates)];

    /// <summary>Sets the displayed cars, without those whose model isn't in the catalog.</summary>
    public virtual void InitVehicles(List<QuorVehicleProfile> displayedVehicles) =>
        _diplayedVehicles = [.. displayedVehicles.Where(static car => car.FindModelDescription() is not null)];

    public virtual void Select(int selectedProfileIndex)
    {
        if (selectedProfileIndex < 0 || selectedProfileIndex >= _diplayedVehicles.Count)
            return;
        _selectedElement = selectedProfileIndex;
        _selectedProfile = _diplayedVehicles[selectedProfileIndex];
        UpdateDynamicCarInfo();
    }

    public void ForceSelection(QuorVehicleProfile? profile)
    {
        if (profile is null)
            return;
        int index = _diplayedVehicles.FindIndex(profile.Equals);
        if (index < 0)
        {
            Logger.LogError("ForceSelection", string.Create(CultureInfo.InvariantCulture, $"Profile {profile.UniqueID} doest no exist"));
            return;
        }
        ScrollRectCar?.SetElement(index);
        Content?.CenterToItem(index);
        Select(index);
    }

    // Bound to the controls.

    public void OnScrollLeftButtonPressed()
    {
        if (ScrollRectCar is { } row && !row.IsOnFirstItem())
            row.ScrollToPrevious();
    }

    public void OnScrollRightButtonPressed()
    {
        if (ScrollRectCar is { } row && !row.IsOnLastItem())
            row.ScrollToNext();
    }

    public void OnGamepadDragOut() => _carDraggedOutEvent.Alive?.Invoke(_selectedProfile, CarDragControlStyle.Stick);

    public void OnVehicleScrollSnap(int element)
    {
        if (element == _selectedElement && _selectedProfile is not null)
            return;
        Select(element);
        if (_soundPlayer != null)
            _soundPlayer.PlayCustomSound(_soundScroll);
    }

    protected virtual void DisplayItem(UIVehicleSelectorItem item, int itemIndex) { }

    protected override void OnWake()
    {
        if (_dragIntention != null)
            _dragIntention.DragOccured += OnDraggedOut;
        if (Content is { } cells)
        {
            cells.InitCell += FillCell;
            cells.DeInitCell += EmptyCell;
        }
        if (ScrollRectCar is { } row)
            row.SnapNear += OnVehicleScrollSnap;
        if (WearBar is { } bar)
            bar.QuickRepairButtonPressedEvent += OnQuickRepairButtonPressed;
        SetNumberFormats();
    }

    protected override void OnEnable()
    {
        ResetGauges();
        RefreshContents();
    }

    protected override void OnFrame() => UpdateAvailability();

    /// <summary>Releases the pictures and cars while the row is hidden.</summary>
    protected override void OnDisable()
    {
        UnloadAllSprites();
        if (Content is { } cells)
        {
            cells.NbVirtualChildren = 0;
            cells.Reinit(keepPosition: false);
        }
        if (ScrollRectCar is not { } row)
            return;
        row.NbElement = 0;
        row.Reinit();
    }

    protected override void OnDestroy()
    {
        if (_dragIntention != null)
            _dragIntention.DragOccured -= OnDraggedOut;
        if (Content is { } cells)
        {
            cells.InitCell -= FillCell;
            cells.DeInitCell -= EmptyCell;
        }
        if (ScrollRectCar is { } row)
            row.SnapNear -= OnVehicleScrollSnap;
        if (WearBar is { } bar)
            bar.QuickRepairButtonPressedEvent -= OnQuickRepairButtonPressed;
        RemoveStatistics();
        UnloadAllSprites();
        _diplayedVehicles.Clear();
        _selectedProfile = null;
        _defaultSelectedProfile = null;
        Filter = null;
        OwnerProfile = null;
        _ongoingJob = null;
        _carUpdatedEvent = default;
        _carDraggedOutEvent = default;
        _carAvailableEvent = default;
        _carRepairEvent = default;
    }

    private void RefreshContents()
    {
        int count = _diplayedVehicles.Count;
        if (count == 0)
            _selectedProfile = null;
        RefreshEmptiness(count == 0);
        if (Content is not { } cells || ScrollRectCar is not { } row)
        {
            Select(0);
            return;
        }
        cells.NbVirtualChildren = count;
        cells.Reinit(keepPosition: false);
        row.NbElement = count;
        row.Reinit();
        CarDealersHub?.Refresh(this);
        int centre = FindCentre();
        row.SetElement(centre);
        cells.CenterToItem(centre);
        cells.Reinit(keepPosition: true);
        Select(centre);
        if (_panelToActiveWhenMoreThanOneItem != null)
            _panelToActiveWhenMoreThanOneItem.SceneObject.SetActive(count > 1);
    }

    /// <summary>Returns the index of the requested or selected car, or 0 if the car isn't in the row.</summary>
    private int FindCentre()
    {
        int centre = _defaultSelectedProfile is { } wish
            ? _diplayedVehicles.FindIndex(car =>
                _useDefaultSelectedModelInstead ? car.ModelDescUniqueID == wish.ModelDescUniqueID : car.Equals(wish)
            )
            : _diplayedVehicles.FindIndex(car => ReferenceEquals(car, _selectedProfile));
        if (_diplayedVehicles.Count > 0)
            _defaultSelectedProfile = null;
        return Math.Max(centre, 0);
    }

    private void FillCell(UiRect cell, int id)
    {
        if (cell.GetComponent<UIVehicleSelectorItem>() is not { } item || id < 0 || id >= _diplayedVehicles.Count)
            return;
        item.ItemIndex = id;
        item.VehicleSelector = this;
        item.VehicleProfile = _diplayedVehicles[id];
        DisplayItem(item, id);
    }

    private void EmptyCell(UiRect cell, int id) => cell.GetComponent<UIVehicleSelectorItem>()?.ResetItem();

    private void OnDraggedOut(PointerEventData data) => _carDraggedOutEvent.Alive?.Invoke(_selectedProfile, CarDragControlStyle.Touch);

    /// <summary>Sorts by class, from A1 down, and by name within a class.</summary>
    private sealed class SelectorVehiclesComparer : IComparer<QuorVehicleProfile>
    {
        public int Compare(QuorVehicleProfile? x, QuorVehicleProfile? y)
        {
            ModelDescription? a = x?.FindModelDescription();
            ModelDescription? b = y?.FindModelDescription();
            if (a is null || b is null)
                return (a is null).CompareTo(b is null);
            int order = a.GameplayDescription.SubClass.CompareTo(b.GameplayDescription.SubClass);
            return order != 0 ? order : string.Compare(a.GetLocalizedName(), b.GetLocalizedName(), StringComparison.CurrentCulture);
        }
    }
}
