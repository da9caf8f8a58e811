/*
 * Shows each car of the row through a loader that sits at the same index as its car. InitVehicles
 * builds the loaders, DisplayItem hands them to the cells, and a cell loads or unloads the model
 * as it starts or stops showing that car. Select remembers the loader of the chosen car, from
 * which the waiting coroutine and the statistics read the actor. OnFrame then places the camera
 * and the loaded cars from the scroll position, so the cells and the models move together.
 */
using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>Shows the cars as a row of 3D models. A separate camera moves along the row, and only visible cars are loaded.</summary>
[FrameOrder(20)]
public sealed class UIVehicleSelector3D : UIVehicleSelector
{
    [Authored]
    internal Actor _vehicleActorTemplate = null!;

    /// <summary>Displays what the cars' camera sees. Activated when that camera is set.</summary>
    [Authored]
    internal PostEffectImage? _postEffectImage;

    private readonly List<UIVehicleSelectorActorLoader> _displayedActorLoaders = [];
    private UIVehicleSelectorActorLoader? _selectedLoader;
    private Engine.Camera? _carCamera;
    private int _layerIndex = -1;

    public Actor VehicleActorTemplate
    {
        get => _vehicleActorTemplate;
        set => _vehicleActorTemplate = value;
    }

    /// <summary>The loaders of the cars, in the same order as the cars.</summary>
    public IReadOnlyList<UIVehicleSelectorActorLoader> DisplayedActorLoaders => _displayedActorLoaders;
    public Actor? SelectedActor => _selectedLoader?.LoadedActor;

    /// <param name="specificLayer">Moves the cars to this layer, so that the camera shows no other cars. -1 doesn't change the layer.</param>
    public void FirstInit(ZorvikCamera carCamera, int specificLayer)
    {
        // The component may already be enabled when the camera arrives. OnEnable had no camera to
        // switch on in that case, so it is done here.
        _carCamera = carCamera.Camera;
        _layerIndex = specificLayer;
        if (IsActiveAndEnabled)
            _carCamera.Enabled = true;
        if (_postEffectImage == null)
            return;
        _postEffectImage.SetRenderingCamera(carCamera);
        _postEffectImage.SceneObject.SetActive(true);
    }

    /// <summary>Sets the displayed cars. Cars that stay in the list keep their 3D model and statistics.</summary>
    public override void InitVehicles(List<QuorVehicleProfile> displayedVehicles)
    {
        base.InitVehicles(displayedVehicles);
        // The copy is needed because the list itself is cleared and refilled below. Going from
        // cars A, B, C to B, D reuses the loader of B, creates one for D and leaves A and C in the
        // copy, to be deleted.
        List<UIVehicleSelectorActorLoader> old = [.. _displayedActorLoaders];
        _displayedActorLoaders.Clear();
        foreach (QuorVehicleProfile car in DisplayedVehicles)
        {
            // Compares by reference, so another profile object gets a new loader even if it equals
            // the old one.
            int index = old.FindIndex(loader => ReferenceEquals(loader.ActorProfile, car));
            _displayedActorLoaders.Add(index < 0 ? new UIVehicleSelectorActorLoader(car, this) : old[index]);
            // A loader taken over must leave the copy. Otherwise the last loop would delete it
            // while it is in use, and a car listed twice would get the same loader twice.
            if (index >= 0)
                old.RemoveAt(index);
        }
        foreach (UIVehicleSelectorActorLoader loader in old)
        {
            RemoveStatistics(loader.ActorProfile);
            loader.Delete();
        }
    }

    public override void Select(int selectedProfileIndex)
    {
        // An index outside the row keeps the previous loader. The loader is set before the base
        // call, so that code run from there already finds the new SelectedActor.
        if (selectedProfileIndex >= 0 && selectedProfileIndex < _displayedActorLoaders.Count)
            _selectedLoader = _displayedActorLoaders[selectedProfileIndex];
        base.Select(selectedProfileIndex);
    }

    /// <summary>
    /// The index must be valid for the loaders, which holds as long as they match the displayed
    /// cars one to one. Cells of another type are skipped.
    /// </summary>
    protected override void DisplayItem(UIVehicleSelectorItem item, int itemIndex) =>
        (item as UIVehicleSelectorItem3D)?.Display(_displayedActorLoaders[itemIndex], itemIndex, _layerIndex);

    /// <summary>
    /// Waits at least one frame, then until the selected actor is completely created. An actor that
    /// isn't loaded yet counts as incomplete. The wait also ends when this selector is destroyed or
    /// another car is selected, so it can end without a finished car.
    /// </summary>
    protected override IEnumerator WaitForProfileLoading(QuorVehicleProfile vehicleProfile)
    {
        yield return null;
        while (this != null && vehicleProfile.Equals(SelectedProfile) && SelectedActor is not { IsCreationComplete: true })
            yield return null;
    }

    /// <summary>Computes the statistics from the loaded car.</summary>
    protected override VehicleStatistics? CreateVehicleStatistics(QuorVehicleProfile vehicleProfile) =>
        SelectedActor is { } car
            ? new VehicleStatistics(vehicleProfile, new VehicleCharacteristicsComputationData(car))
            {
                IsOfOtherPlayer = OwnerProfile is null,
            }
            : null;

    protected override void OnEnable()
    {
        // One snap step and one cell have the same width, so each snap moves the row by exactly
        // one car. A car distance of 5 and a snap size of 100 would give 500.
        float interval = VehicleSelectorParameters.VehicleSelectorBaseCarDistance * VehicleSelectorParameters.VehicleSelectorUISnapSize;
        if (ScrollRectCar is { } row)
            row.SnapInterval = interval;
        if (Content is { } cells)
            cells.CellSize = new Vector2(interval, cells.CellSize.Y);
        base.OnEnable();
        if (_carCamera != null)
            _carCamera.Enabled = true;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (ScrollRectCar is not { } row)
            return;
        VehicleSelectorParameters parameters = VehicleSelectorParameters;
        // The position is counted in cars and can lie between two of them. Multiplied by the car
        // distance, it gives the camera's X; the other coordinates stay as they are.
        float position = row.GetElementPosition();
        float distance = parameters.VehicleSelectorBaseCarDistance;
        if (_carCamera != null)
        {
            Vector3 eye = _carCamera.Transform.Position;
            _carCamera.Transform.Position = eye with { X = distance * position };
        }
        for (int i = 0; i < _displayedActorLoaders.Count; i++)
        {
            if (_displayedActorLoaders[i].LoadedActor is not { } car)
                continue;
            // Cars after the selected one are moved further along the row and turned differently.
            float ahead = Maths.Clamp01(i - position);
            // The factor is 0 for cars up to the scroll position and 1 from one place after it. At
            // position 2.25, car 2 gets 0, car 3 gets 0.75 and car 4 gets 1, so car 3 has three
            // quarters of the extra distance and is still turning towards the end angle.
            float turned = Maths.Lerp(parameters.VehicleSelectorEndTurnAngle, parameters.VehicleSelectorBeginTurnAngle, ahead);
            car.Transform.Rotation = Quaternion.Euler(0f, turned, 0f);
            car.Transform.Position = car.Transform.Position with { X = distance * i + ahead * parameters.VehicleSelectorbonusDistance };
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (_carCamera != null)
            _carCamera.Enabled = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The loaders belong to this selector, so their cars are removed together with it.
        foreach (UIVehicleSelectorActorLoader loader in _displayedActorLoaders)
            loader.Delete();
        _displayedActorLoaders.Clear();
        _carCamera = null;
        _selectedLoader = null;
    }
}
