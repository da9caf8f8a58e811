using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the rival's car beside the player's car before a duel.</summary>
public sealed class MatchMakerRivalGarage : Component
{
    [Authored]
    internal UIMainMenu _menu = null!;

    /// <summary>The place of the player's car, and how far the car moves to make room for the rival's car, in metres.</summary>
    [Authored]
    internal Transform _playerAnchor = null!;

    [Authored]
    internal Vector3 _playerOffset;

    /// <summary>In metres per second.</summary>
    [Authored]
    internal float _speed = 2.5f;

    private Actor? _actor;
    private KivoPublicPlayerProfile? _profile;
    private Vector3 _defaultPosition;

    private Actor? Car => _actor.Alive;

    /// <summary>Whether the rival's car is loaded. Also true if there is no car.</summary>
    public bool IsCarLoaded => Car is not { } actor || (actor.IsCreationComplete && !IsLiveryLoading(actor));

    /// <summary>Loads the rival's car. It stays hidden until ShowChassis is called.</summary>
    public void LoadOpponentCar(KivoPublicPlayerProfile? profile)
    {
        HideChassis();
        if (DatabaseManager.TryGetInstance is not { } database || database.GetCatalog<Catalog>() is not { } cars)
            return;
        int model = profile?.Car.ModelDescriptionUID ?? 0;
        // The rival may have a newer version of the game with more cars.
        if (!cars.ContainsModelDescriptionId(model))
            model = database.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings.DefaultCarModelDescUID ?? 0;
        QuorVehicleProfile? car = cars.FindModelDescription(model)?.CreateDefaultProfile(randomPaint: false);
        if (car is null || VehicleGarage.TryGetInstance is not { } garage)
            return;
        _profile = profile;
        _actor = garage.LoadRivalVehicle(car, hide: true, OnCarLoaded);
        if (Car is not { } actor)
            return;
        actor.Transform.SetParent(Transform, keepWorldPlace: false);
        actor.SceneObject.SetLayerRecursively(SceneObject.Layer);
        if (profile is not null && KivoCustomizationHelpers.IsGenericCar(model))
            actor.GetComponent<KivoCustomizer>()?.PreloadLivery(profile.Car.CurrentCustomization.MasterLiveryId);
    }

    public void ShowChassis() => Car?.SceneObject.SetActive(true);

    public void HideChassis()
    {
        if (Car is { } actor)
            Destroy(actor.SceneObject);
        _actor = null;
    }

    private void OnCarLoaded(ActorLoader loader)
    {
        if (Car is { } actor && loader.LoadedActor == actor)
            DisplayPilot(actor);
    }

    /// <summary>Returns whether the car is still loading the rival's livery. Returns false if this livery isn't available.</summary>
    private bool IsLiveryLoading(Actor actor) =>
        actor.GetComponent<KivoCustomizer>() is { } customizer
        && _profile is { } rival
        && !customizer.HasLiveryChanged(rival.Car.CurrentCustomization.MasterLiveryId)
        && !customizer.IsCurrentLiveryLoaded();

    /// <summary>Places the rival in the car, with their helmet.</summary>
    private void DisplayPilot(Actor actor)
    {
        if (SeatedPilot.Seat(actor, warnsWithoutSeat: false) is not { } pilot)
            return;
        pilot.Model.SceneObject.SetLayerRecursively(SceneObject.Layer);
        pilot.Model.SetHandsPosition(0f);
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(_profile?.HelmetUID ?? 0) is { } helmet)
            pilot.SetHelmet(helmet, worn: null);
    }

    protected override void OnFirstFrame() => _defaultPosition = _playerAnchor.LocalPosition;

    protected override void OnFrame()
    {
        bool isRivalWanted = _menu.CurrentPanel is { } panel && ReferenceEquals(panel, _menu.MatchMakerPanel);
        Vector3 target = isRivalWanted ? _defaultPosition + _playerOffset : _defaultPosition;
        Vector3 left = target - _playerAnchor.LocalPosition;
        if (left == Vector3.Zero)
            return;
        float step = _speed * Clock.FrameTime;
        _playerAnchor.LocalPosition = left.Length <= step ? target : _playerAnchor.LocalPosition + left.Normalized * step;
    }
}
