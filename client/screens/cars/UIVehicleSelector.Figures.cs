/*
 * Fills in the selected car's name, images, statistics and wear bar. UpdateDynamicCarInfo starts a
 * routine that shows the name and images at once, then finds or computes the statistics over
 * several frames, and finally shows them and raises CarUpdated. The selection can change in the
 * meantime, so the routine compares the car it started with to _selectedProfile before it goes on.
 * Computed statistics are kept in _vehicleStatistics for the next time the car is selected.
 * RefreshEmptiness switches the same parts off when the row has no cars and explains which filter
 * is to blame.
 */
using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Localization;

namespace Zorvik.UI;

// The selected car's name, statistics and images. Layouts may leave out any of them.
public partial class UIVehicleSelector
{
    [Authored]
    internal Gauge? _gaugeSpeed;

    [Authored]
    internal Gauge? _gaugeAcc;

    [Authored]
    internal Gauge? _gaugeBrake;

    [Authored]
    internal Gauge? _gaugeAgility;

    [Authored]
    internal TextAnimator? _textAnimatorSpeed;

    [Authored]
    internal TextAnimator? _textAnimatorAcc;

    [Authored]
    internal TextAnimator? _textAnimatorBrake;

    [Authored]
    internal TextAnimator? _textAnimatorAgility;

    [Authored]
    internal TextAnimator? _textAnimatorIP;

    [Authored]
    internal Label? _textCarName;

    [Authored]
    internal Image? _imageManufacturer;

    [Authored]
    internal Image? _imageClassBlazon;

    [Authored]
    internal UiRect? _panelCarName;

    [Authored]
    internal UiRect? _panelGauge;

    [Authored]
    internal SceneObject? _panelIP;

    [Authored]
    internal WearBar? _wearBar;

    // Shown if none of the player's cars has the required class or model.
    [Authored]
    internal LocalizedRichText? _textNoCarClass;

    [Authored]
    internal LocalizedRichText? _textNoCarModel;

    private readonly List<VehicleStatistics> _vehicleStatistics = [];
    /// <summary>
    /// Kept while the sprite is in use, so that UnloadAllSprites can dispose of the same resource.
    /// </summary>
    private string _logoPath = "";
    private string _blazonPath = "";
    private bool _showWearBar = true;

    /// <summary>Statistics of cars that have been selected. They are cleared when the road type changes.</summary>
    public IReadOnlyList<VehicleStatistics> VehicleStatistics => _vehicleStatistics;
    /// <summary>
    /// Null if no car is selected or none of its statistics exist yet. An entry that is returned
    /// may still be computing.
    /// </summary>
    public VehicleStatistics? SelectedVehicleStatistics => FindStatistics(_selectedProfile);

    /// <summary>
    /// Null without a GameManager, in which case the number formats and statistics are left as they
    /// are.
    /// </summary>
    private static VehicleStatisticsSettings? Settings => GameManager.TryGetInstance?.VehicleStatisticsSettings;

    /// <summary>Updates the name, images and statistics. Called when another car is selected.</summary>
    public void UpdateDynamicCarInfo() => RoutineManager.Start(CreateUpdateDynamicCarInfoRoutine());

    /// <summary>Returns a routine that updates the car's details. The routine ends early if another car is selected.</summary>
    public IEnumerator CreateUpdateDynamicCarInfoRoutine()
    {
        if (_selectedProfile is not { } shown || shown.FindModelDescription() is not { } model)
        {
            HideStatistics();
            yield break;
        }
        Show(_panelGauge, true);
        Show(_panelIP, true);
        if (_textCarName != null)
            _textCarName.Text = model.GetLocalizedName();
        LoadSprites(model);

        VehicleStatistics? statistics = FindStatistics(shown);
        if (statistics is null)
        {
            // The inner routine is stepped by hand, so its waits are passed on to whatever runs
            // this one.
            IEnumerator wait = WaitForProfileLoading(shown);
            while (wait.MoveNext())
                yield return wait.Current;
            // During the wait the selector may have been destroyed or another car selected. Going
            // on would write this car's figures over those of the new one.
            if (this == null || !ReferenceEquals(shown, _selectedProfile))
                yield break;
            // Looks again, because another routine for the same car may have added the statistics
            // during the wait. Skipping this could add a second entry.
            statistics = FindStatistics(shown);
        }
        if (statistics is null)
        {
            if (CreateVehicleStatistics(shown) is not { } made)
                yield break;
            statistics = made;
            // Added before the computation ends, so that a later routine for the same car finds
            // this entry and waits for it instead of starting another computation.
            _vehicleStatistics.Add(made);
            made.ComputeAsync(_targetedRoadType);
        }
        while (statistics.IsComputing)
            yield return null;
        if (this == null || !ReferenceEquals(shown, _selectedProfile) || statistics.Profile is null)
            yield break;
        ShowStatistics(statistics);
        ShowAvailability(shown);
        ShowWearBar(true);
        // Raised last, so listeners find the figures, availability and wear bar already up to
        // date.
        _carUpdatedEvent.Alive?.Invoke(statistics);
    }

    /// <summary>
    /// Waits one frame, or not at all if the car is no longer selected. A subclass can override it
    /// to wait longer.
    /// </summary>
    protected virtual IEnumerator WaitForProfileLoading(QuorVehicleProfile vehicleProfile)
    {
        if (vehicleProfile.Equals(_selectedProfile))
            yield return null;
    }

    /// <summary>Creates the statistics of a car. Returns null if they can't be computed yet.</summary>
    protected virtual VehicleStatistics? CreateVehicleStatistics(QuorVehicleProfile vehicleProfile) =>
        new(vehicleProfile, new VehicleCharacteristicsComputationData(vehicleProfile)) { IsOfOtherPlayer = OwnerProfile is null };

    /// <summary>
    /// Deletes the statistics of one car, or of all cars if none is given. Cars are matched by
    /// reference, so an equal profile in another object doesn't count.
    /// </summary>
    protected void RemoveStatistics(QuorVehicleProfile? of = null)
    {
        // Runs backwards because RemoveAt shifts later entries down: after index 2 is removed, the
        // old index 3 moves there, and it has already been visited.
        for (int i = _vehicleStatistics.Count - 1; i >= 0; i--)
        {
            if (of is not null && !ReferenceEquals(_vehicleStatistics[i].Profile, of))
                continue;
            _vehicleStatistics[i].Delete();
            _vehicleStatistics.RemoveAt(i);
        }
    }

    /// <summary>
    /// Accepts a scene object or a component, whose scene object is then switched. A part that the
    /// layout leaves out is ignored.
    /// </summary>
    private static void Show(EngineObject? part, bool isShown)
    {
        if (part != null)
            (part as SceneObject ?? ((Component)part).SceneObject).SetActive(isShown);
    }

    private VehicleStatistics? FindStatistics(QuorVehicleProfile? of) =>
        of is null ? null : _vehicleStatistics.Find(statistics => ReferenceEquals(statistics.Profile, of));

    private void SetNumberFormats()
    {
        if (Settings is not { } settings)
            return;
        Write(_textAnimatorSpeed, settings.GetStringSpeedValue);
        Write(_textAnimatorAcc, settings.GetStringAccelerationValue);
        Write(_textAnimatorBrake, settings.GetStringBrakeValue);
        Write(_textAnimatorAgility, settings.GetStringAgilityValue);
        Write(_textAnimatorIP, settings.GetStringIPValue);

        static void Write(TextAnimator? figure, Func<float, float, string> write)
        {
            if (figure != null)
                figure.TextFromFloatFunction = write;
        }
    }

    /// <summary>
    /// Also decides how the next statistics appear: ShowStatistics takes a speed gauge at 0 as a
    /// sign that nothing has been shown yet. OnEnable relies on this each time the selector is
    /// shown again.
    /// </summary>
    private void ResetGauges()
    {
        ReadOnlySpan<Gauge?> gauges = [_gaugeSpeed, _gaugeAcc, _gaugeBrake, _gaugeAgility];
        foreach (Gauge? gauge in gauges)
            if (gauge != null)
                gauge.Value = 0f;
    }

    /// <summary>Shows the first values immediately and animates later ones.</summary>
    private void ShowStatistics(VehicleStatistics of)
    {
        if (Settings is not { } settings)
            return;
        settings.GetGaugeValues(
            of.Speed,
            of.Acceleration,
            of.Brake,
            of.Agility,
            of.Fiability,
            out float speed,
            out float acceleration,
            out float brake,
            out float agility,
            out _
        );
        // The speed gauge decides for all figures, and it has to be read before the first Set
        // changes it; otherwise the remaining figures would animate on first showing. In a layout
        // without this gauge, nothing animates.
        bool isAnimated = _gaugeSpeed != null && _gaugeSpeed.Value != 0f;
        Set(_textAnimatorSpeed, of.Speed, _gaugeSpeed, speed);
        Set(_textAnimatorAcc, of.Acceleration, _gaugeAcc, acceleration);
        Set(_textAnimatorBrake, of.Brake, _gaugeBrake, brake);
        Set(_textAnimatorAgility, of.Agility, _gaugeAgility, agility);
        Set(_textAnimatorIP, of.OverallIP, null, 0f);

        void Set(TextAnimator? figure, float value, Gauge? gauge, float share)
        {
            if (figure != null && isAnimated)
                figure.SetValueAnimated(value);
            else if (figure != null)
                figure.SetValue(value);
            if (gauge != null && isAnimated)
                gauge.SetValueAnimated(share);
            else if (gauge != null)
                gauge.Value = share;
        }
    }

    private void HideStatistics()
    {
        if (_textCarName != null)
            _textCarName.Text = "";
        ResetGauges();
        Show(_imageManufacturer, false);
        Show(_imageClassBlazon, false);
        Show(_panelGauge, false);
        Show(_panelIP, false);
    }

    private void RefreshEmptiness(bool empty)
    {
        // At most one message is shown, and models come before classes: an empty row with a filter
        // on both names only the models. Without a filter, neither message appears.
        bool wantsModel = empty && Filter is { FilteredDescriptions.Count: > 0 };
        bool wantsClass =
            empty && !wantsModel && Filter is not null and ({ FilteredClasses.Count: > 0 } or { FilteredSubClasses.Count: > 0 });
        Show(_textNoCarModel, wantsModel);
        Show(_textNoCarClass, wantsClass);
        if (wantsModel && _textNoCarModel != null)
            _textNoCarModel.AddReplacementString("%%carName%%", Filter!.GetCarNames());
        if (wantsClass && _textNoCarClass != null)
        {
            // Subclasses are listed only if the filter names no classes.
            string classes =
                Filter!.FilteredClasses.Count > 0
                    ? string.Join(", ", Filter.FilteredClasses.Bytes ?? [])
                    : string.Join(", ", Filter.FilteredSubClasses.Bytes ?? []);
            _textNoCarClass.AddReplacementString("%%carCategory%%", classes);
        }
        Show(_textCarName, !empty);
        Show(_panelGauge, !empty);
        Show(_panelIP, !empty);
        if (!empty)
            return;
        // Also hides the sign for a worn-out car, which would otherwise stay from the last
        // selection.
        EndWaiting();
        UnloadAllSprites();
        Show(_imageManufacturer, false);
        Show(_imageClassBlazon, false);
        ShowWearBar(false);
    }

    /// <summary>Shows or hides the wear bar. Only cars that the player owns or has borrowed have wear.</summary>
    private void ShowWearBar(bool enable)
    {
        if (WearBar is not { } bar)
            return;
        if (enable && _selectedProfile is { } worn)
            bar.Initialize(worn);
        // Comparing with true makes a missing GameManager count as a missing permission.
        bool isShown =
            enable
            && _showWearBar
            && _selectedProfile is { } car
            && GameManager.TryGetInstance?.HasPermissions(GamePermissionFlags.ShowVehicleWearBar) == true
            && QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true).Contains(car);
        bar.SceneObject.SetActive(isShown);
    }

    private void LoadSprites(ModelDescription model)
    {
        // The old sprites go first, because the paths needed to dispose of them are overwritten
        // below.
        UnloadAllSprites();
        if (_imageManufacturer != null)
        {
            _logoPath = ActorHelper.RetrieveManufacturerSprite(model, ActorHelper.ManufacturerSpriteType.Logo_Regular);
            Load(_imageManufacturer, _logoPath);
        }
        if (_imageClassBlazon != null)
        {
            _blazonPath = ActorHelper.RetrieveBlazonSprite(model);
            Load(_imageClassBlazon, _blazonPath);
        }

        static void Load(Image image, string path)
        {
            // If there is no resource manager or no sprite at the path, the image is hidden.
            image.Sprite = ResourceManager.TryGetInstance?.GetResource<Sprite>(path);
            Show(image, image.Sprite is not null);
        }
    }

    private void UnloadAllSprites()
    {
        Release(_imageManufacturer, ref _logoPath);
        Release(_imageClassBlazon, ref _blazonPath);

        static void Release(Image? image, ref string path)
        {
            if (path.Length == 0)
                return;
            // The image drops the sprite before the resource behind it is disposed of.
            if (image != null)
                image.Sprite = null;
            ResourceManager.TryGetInstance?.DisposeResource(path);
            path = "";
        }
    }
}
