using System.Collections;
using Vehicle;
using Zorvik.Common.Camera;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the car behind the main menu: the player's own car, or the one displayed on the garage page.</summary>
public sealed class MainMenuPlayerGarage : CarViewer
{
    /// <summary>Seconds after which the menu opens without the car.</summary>
    private const float CarLoadTimeout = 4f;

    /// <summary>Whether to load all cars of the game in advance, which needs more memory.</summary>
    [Authored]
    internal bool _preloadAllCars = true;

    [Authored]
    internal OrbitCamera? _camera;

    /// <summary>A press in this area gives the player control of the camera.</summary>
    [Authored]
    internal InputPanel? _inputPanel;

    private KivoPlayerProfile? _profile;

    public override void DisplayCar(int modelDescUID)
    {
        base.DisplayCar(modelDescUID);
        if (LoadingActor is null)
            PlaceDriverInCar();
    }

    public override void OnCarLoaded(ActorLoader loader)
    {
        base.OnCarLoaded(loader);
        if (loader.LoadedActor == CurrentActor)
            PlaceDriverInCar();
    }

    public override void DisplayPilot()
    {
        Pilot?.Destroy();
        base.DisplayPilot();
        Pilot?.Model.SetHandsPosition(0f);
        if (_profile is not null)
            SetPilotHelmet(_profile.Helmet);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (KivoPlayerProfile.Current is not { } profile)
            return;
        _profile = profile;
        profile.CustomizationProfile.SendChanges();
        profile.Car.ModelDescriptionUIDChanged += DisplayCar;
        profile.HelmetChanged += SetPilotHelmet;
        CustoPanelPreviewer.SelectionChangedEvent += DisplayCar;
        if (_preloadAllCars)
            PreloadAllCars();
        if (MainMenuNavigator.TryGetInstance is { } navigator)
            navigator.ChangeFocusEvent += OnNavigatorChangedFocus;
        DisplayCar(profile.Car.ModelDescriptionUID);
        StartRoutine(HoldLoadingScreen());
        InitInputPanel();
        InitCamera();
    }

    protected override void OnFrame()
    {
        if (_camera == null)
            return;
        if (Mouse.WasReleased(Mouse.Left) || (Touches.Count == 1 && Touches.Get(0).Phase is TouchPhase.Ended or TouchPhase.Canceled))
            _camera.DisableControl();
    }

    protected override void OnDestroy()
    {
        EndLoadingScreen();
        if (MainMenuNavigator.TryGetInstance is { } navigator)
            navigator.ChangeFocusEvent -= OnNavigatorChangedFocus;
        CustoPanelPreviewer.SelectionChangedEvent -= DisplayCar;
        if (_profile is not null)
        {
            _profile.Car.ModelDescriptionUIDChanged -= DisplayCar;
            _profile.HelmetChanged -= SetPilotHelmet;
        }
        _profile = null;
        if (_inputPanel != null)
            _inputPanel.OnDown -= OnInputPanelDown;
        base.OnDestroy();
    }

    /// <summary>Keeps the loading screen visible until the car is loaded, but no longer than <see cref="CarLoadTimeout"/>.</summary>
    private IEnumerator HoldLoadingScreen()
    {
        GameManager.Instance.AddEndTransitionPreventer(this);
        LoadingFrameRate.Begin(this);
        for (float time = 0f; LoadingActor is not null && time < CarLoadTimeout; time += Clock.UnscaledFrameTime)
            yield return null;
        EndLoadingScreen();
    }

    private void EndLoadingScreen()
    {
        LoadingFrameRate.End(this);
        GameManager.TryGetInstance?.RemoveEndTransitionPreventer(this);
    }

    /// <summary>Places the driver in the player's own car. Other cars are empty.</summary>
    private void PlaceDriverInCar()
    {
        if (CurrentActor is not { ModelDescription: { } model } car || model.UniqueID != _profile?.Car.ModelDescriptionUID)
            return;
        if (Pilot?.Model.Transform.IsChildOf(car.Transform) != true)
            DisplayPilot();
    }

    private void SetPilotHelmet(int helmetUID)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(helmetUID) is { } helmet)
            Pilot?.SetHelmet(helmet, worn: null);
    }

    private void InitInputPanel()
    {
        if (_inputPanel != null)
            _inputPanel.OnDown += OnInputPanelDown;
    }

    private void InitCamera()
    {
        if (_camera != null)
            _camera.SetDefaultConfig(keepOrientation: false);
    }

    private void OnInputPanelDown()
    {
        if (_camera != null)
            _camera.EnableControl();
    }

    private void OnNavigatorChangedFocus(MainMenuNavigatorButton? button)
    {
        if (button != null && button.Page == MainMenuPage.Duel)
            RefreshCurrentVehicle();
    }

    /// <summary>Loads all cars without showing them, so that each can be displayed immediately.</summary>
    private void PreloadAllCars()
    {
        foreach (Description car in DatabaseManager.Instance.GetCatalog<Catalog>()?.Descriptions ?? [])
        {
            foreach (ModelDescription model in car.ModelDescriptions)
                if (VehicleGarage.Instance.LoadVehicle(model.UniqueID, hide: true, onActorLoaded: null) is { } actor)
                {
                    actor.Transform.SetParent(Transform, keepWorldPlace: false);
                    actor.SceneObject.Layer = Layers.Find(CarLayer);
                }
        }
    }
}
