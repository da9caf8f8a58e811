using GameSettings;
using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Race;

namespace Zorvik.UI;

/// <summary>Starts a test drive of the displayed car. Afterwards the player returns to it.</summary>
public sealed class UITestDriveButton : Component
{
    [Authored]
    internal Button _button = null!;

    private Actor? _actor;
    private QuorVehicleProfile? _vehicle;
    private bool _clicked;
    private IRace? _race;

    public void Init(Actor actor)
    {
        _actor = actor;
        _vehicle = actor.Profile;
        FindRace();
    }

    // Bound to the button.
    public void OnTestDriveClicked()
    {
        if (_actor == null || _vehicle is null)
            Logger.LogError(nameof(UITestDriveButton), "Actor null");
        else if (_race is null)
            Logger.LogError(nameof(UITestDriveButton), "Race null");
        else if (!_clicked)
        {
            _clicked = true;
            VehicleDealer.Current?.VehicleDealerData?.AddCustomData(new CloseUpDealerData(_actor));
            TestDriveHelper.LaunchTestDrive(_vehicle, _race);
        }
    }

    public void EnableButton(bool enable) => _button.SceneObject.SetActive(enable);

    protected override void OnFirstFrame() => FindRace();

    protected override void OnDestroy()
    {
        _race = null;
        _actor = null;
        _vehicle = null;
    }

    /// <summary>Finds the dealer's own test drive, otherwise the default one.</summary>
    private void FindRace()
    {
        if (
            _race is not null
            || DatabaseManager.TryGetInstance is not { } database
            || VehicleDealer.Current?.VehicleDealerData is not { } data
        )
            return;
        int race = data.Cardealer?.TestDriveRaceUID ?? 0;
        if (race == 0)
            race = database.GetCatalog<GameSettingsCatalog>()?.Description?.DefaultTestDriveRaceUID ?? 0;
        _race = race == 0 ? null : database.GetCatalog<KivoRacesCatalog>()?.FindRace(race);
    }
}
