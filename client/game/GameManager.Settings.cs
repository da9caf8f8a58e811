// Settings from the start level.
public sealed partial class GameManager
{
    [Authored]
    internal ServerSettings? _serverSettings;

    [Authored]
    internal Zorvik.Inputs.ControllerSettings? _controllerSettings;

    [Authored]
    internal GameStartContextSelector? _gameStartContextSelector;

    [Authored]
    internal List<GameModeRule> _rulesByMode = [];

    [Authored]
    internal VehicleStatisticsSettings? _vehicleStatisticsSettings;

    [Authored]
    internal bool _debugInventoryProfile; // Stored; nothing reads it.

    [Authored]
    internal SoundGroup? _carDealerMixer;

    [Authored]
    internal SoundGroup? _perfShopMixer; // Stored; nothing reads it.

    [Authored]
    internal SoundGroup? _mapMixer;

    [Authored]
    internal SoundGroup? _wooshMixer;

    [Authored]
    internal SoundGroup? _perfShopAmbientMixer; // Stored; nothing reads it.

    [Authored]
    internal SoundGroup? _carOpeningMixer;

    [Authored]
    internal SoundGroup? _animMixer;

    public ServerSettings? ServerSettings
    {
        get => _serverSettings;
        set => _serverSettings = value;
    }

    public Zorvik.Inputs.ControllerSettings? ControllerSettings
    {
        get => _controllerSettings;
        set => _controllerSettings = value;
    }

    public GameStartContextSelector? GameStartSelector
    {
        get => _gameStartContextSelector;
        set => _gameStartContextSelector = value;
    }

    public List<GameModeRule> GameModeRules => _rulesByMode;

    public VehicleStatisticsSettings? VehicleStatisticsSettings
    {
        get => _vehicleStatisticsSettings;
        set => _vehicleStatisticsSettings = value;
    }

    /// <summary>Whether the inventory should log its actions. Has no effect.</summary>
    public bool DebugInventoryProfile
    {
        get => _debugInventoryProfile;
        set => _debugInventoryProfile = value;
    }

    public SoundGroup? CarDealerMixer
    {
        get => _carDealerMixer;
        set => _carDealerMixer = value;
    }

    public SoundGroup? PerfShopMixer
    {
        get => _perfShopMixer;
        set => _perfShopMixer = value;
    }

    public SoundGroup? MapMixer
    {
        get => _mapMixer;
        set => _mapMixer = value;
    }

    public SoundGroup? WooshMixer
    {
        get => _wooshMixer;
        set => _wooshMixer = value;
    }

    public SoundGroup? PerfShopAmbientMixer
    {
        get => _perfShopAmbientMixer;
        set => _perfShopAmbientMixer = value;
    }

    public SoundGroup? CarOpeningMixer
    {
        get => _carOpeningMixer;
        set => _carOpeningMixer = value;
    }

    public SoundGroup? AnimMixer
    {
        get => _animMixer;
        set => _animMixer = value;
    }
}
