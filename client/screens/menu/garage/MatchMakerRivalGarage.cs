using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The place beside the player's car, where a duel's rival shows his. Each rival has a car of his own, whatever others drive.</summary>
public sealed class MatchMakerRivalGarage : Component
{
    [Authored] internal UIMainMenu _menu = null!;

    /// <summary>Where the player's car stands, and how far it moves to make room, in metres.</summary>
    [Authored] internal Transform _playerAnchor = null!;
    [Authored] internal Vector3 _rivalOffset;

    /// <summary>In metres a second.</summary>
    [Authored] internal float _speed = 2.5f;

    private Actor? _actor;
    private KivoPublicPlayerProfile? _profile;
    private Vector3 _defaultPosition;

    private Actor? Car => _actor != null ? _actor : null;

    /// <summary>True also when there is no car.</summary>
    public bool IsCarLoaded => Car is not { } actor || (actor.IsCreationComplete && !IsLiveryLoading(actor));

    /// <summary>The rival's car stays hidden until it is shown.</summary>
    public void LoadOpponentCar(KivoPublicPlayerProfile? profile)
    {
        HideChassis();
        if (DatabaseManager.TryGetInstance is not { } database || database.GetCatalog<Catalog>() is not { } cars) return;
        int model = profile?.Car.ModelDescriptionUID ?? 0;
        // Newer games know more cars.
        if (!cars.ContainsModelDescriptionId(model))
            model = database.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings.DefaultCarModelDescUID ?? 0;
        QuorVehicleProfile? car = cars.FindModelDescription(model)?.CreateDefaultProfile(randomPaint: false);
        if (car is null || VehicleGarage.TryGetInstance is not { } garage) return;
        _profile = profile;
        _actor = garage.LoadRivalVehicle(car, hide: true, OnCarLoaded);
        if (Car is not { } actor) return;
        actor.Transform.SetParent(Transform, keepWorldPlace: false);
        actor.SceneObject.SetLayerRecursively(SceneObject.Layer);
        if (profile is not null && KivoCustomizationHelpers.IsGenericCar(model)) actor.GetComponent<KivoCustomizer>()?.PreloadLivery(profile.Car.CurrentCustomization.MasterLiveryId);
    }

    public void ShowChassis() => Car?.SceneObject.SetActive(true);

    public void HideChassis()
    {
        if (Car is { } actor) Destroy(actor.SceneObject);
        _actor = null;
    }

    private void OnCarLoaded(ActorLoader loader)
    {
        if (Car is { } actor && loader.LoadedActor == actor) DisplayPilot(actor);
    }

    /// <summary>A livery that can't be had is wanted no more.</summary>
    private bool IsLiveryLoading(Actor actor) => actor.GetComponent<KivoCustomizer>() is { } customizer && _profile is { } rival
        && !customizer.HasLiveryChanged(rival.Car.CurrentCustomization.MasterLiveryId) && !customizer.IsCurrentLiveryLoaded();

    /// <summary>The rival in his own helmet.</summary>
    private void DisplayPilot(Actor actor)
    {
        if (SeatedPilot.Seat(actor, warnsWithoutSeat: false) is not { } pilot) return;
        pilot.Model.SceneObject.SetLayerRecursively(SceneObject.Layer);
        pilot.Model.SetHandsPosition(0f);
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(_profile?.HelmetUID ?? 0) is { } helmet)
            pilot.SetHelmet(helmet, worn: null);
    }

    protected override void OnFirstFrame() => _defaultPosition = _playerAnchor.LocalPosition;

    protected override void OnFrame()
    {
        bool isRivalWanted = _menu.CurrentPanel is { } panel && ReferenceEquals(panel, _menu.MatchMakerPanel);
        Vector3 wanted = isRivalWanted ? _defaultPosition + _rivalOffset : _defaultPosition, left = wanted - _playerAnchor.LocalPosition;
        if (left == Vector3.Zero) return;
        float step = _speed * Clock.FrameTime;
        _playerAnchor.LocalPosition = left.Length <= step ? wanted : _playerAnchor.LocalPosition + left.Normalized * step;
    }
}
