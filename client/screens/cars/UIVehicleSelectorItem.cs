using QuorProfile;
using Vehicle;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>
/// The cell of one car in a <see cref="UIVehicleSelector"/>, which is a row of cars. With a keyboard or gamepad, only the centred cell can be
/// selected.
/// </summary>
public class UIVehicleSelectorItem : BaseGridLayoutItem, IUIHighlightForwarder
{
    /// <summary>Shown until the car is loaded.</summary>
    [Authored]
    internal UiRect? _ongoingLoadingTransform;

    private UIVehicleSelector? _vehicleSelector;
    private SceneObject? _toSelect;

    // Set by the row.
    public UIVehicleSelector? VehicleSelector
    {
        get => _vehicleSelector.Alive;
        set => _vehicleSelector = value;
    }

    public QuorVehicleProfile? VehicleProfile { get; set; }

    /// <summary>The row, which is highlighted as a whole instead of the cell.</summary>
    public virtual SceneObject? ForwardUIHighlightTo => VehicleSelector?.SceneObject ?? SceneObject;

    public void RefreshLoaderIcon(bool vehicleLoaded)
    {
        if (_ongoingLoadingTransform != null)
            _ongoingLoadingTransform.SceneObject.SetActive(!vehicleLoaded);
    }

    public void OnVehicleLoaded(Actor sender) => RefreshLoaderIcon(true);

    /// <summary>Releases the content of the cell.</summary>
    public virtual void ResetItem() { }

    public override void OnSelect(EventData data)
    {
        if (InputManager.UsesSelection && VehicleSelector is { } row && row.SelectorCurrentElementId != ItemIndex)
            _toSelect = row.Content?.GetActiveChildById(row.SelectorCurrentElementId)?.SceneObject;
        OnSelectBase(data);
    }

    public override void OnSubmit(EventData data)
    {
        if (Handler?.MenuContext is IVehicleSelectorContext screen)
            screen.OnSubmitFromSelector(data);
        else
            base.OnSubmit(data);
    }

    public override void GoToItem(GridLayoutGroupDynamic? gridLayout, int itemIndex)
    {
        if (VehicleSelector is not { } row || gridLayout == null || itemIndex < 0 || itemIndex >= gridLayout.NbVirtualChildren)
            return;
        row.ScrollRectCar?.SetVelocity(itemIndex - ItemIndex);
        if (gridLayout.GetActiveChildById(itemIndex) is not { } cell || Handler is not { } handler)
            return;
        if (InputManager.UsesSelection)
            row.OnVehicleScrollSnap(itemIndex);
        handler.SetCurrentSelectable(cell.SceneObject);
    }

    protected override void OnFrame()
    {
        if (_toSelect is null)
            return;
        if (_toSelect != null)
            Handler?.SetCurrentSelectable(_toSelect);
        _toSelect = null;
    }

    protected override void OnDestroy()
    {
        _vehicleSelector = null;
        VehicleProfile = null;
        _toSelect = null;
        base.OnDestroy();
    }
}
