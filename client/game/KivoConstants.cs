namespace Zorvik.Kivo.Tools;

/// <summary>Constants that many screens and races use.</summary>
public static class KivoConstants
{
    public const int SEASON_YEAR = 2020;

    /// <summary>Metres per second, for converting distances to seconds.</summary>
    public const float METER_TO_SECONDS = 70f;

    /// <summary>The tier of the teams that start at the back of the grid. Teams of tier 0 start in front.</summary>
    public const int START_GRID_MAX_TIER = 2;
    public const int MAX_CARS_ALLOWED_PER_TEAM = 2;
    public const int DUEL_SECTORS_COUNT = 3;

    /// <summary>The longest displayed time, in seconds: 99 minutes.</summary>
    public const float MAX_TIME = 5940f;

    /// <summary>Number of days between the announcement of content and its opening. Nothing reads it.</summary>
    public const int NB_DAYS_TEASING = 20;

    /// <summary>How many degrees the visible steering wheel turns when the front wheels turn by one degree.</summary>
    public const float WHEEL_ROTATION_RATIO = 13.58f;
    public const float TILT_DEFAULT_NORMALIZED_SENSITIVITY = 0.3f;
    public const float BUTTONS_DEFAULT_NORMALIZED_SENSITIVITY = 0f;
    public const float STEERING_WHEEL_DEFAULT_NORMALIZED_SENSITIVITY = 0.5f;
    public const int OFFICIAL_SHORT_NAMES_LENGTH = 3;
    public const int PLAYER_NUMBER_LENGTH = 2;
    public const int RESEARCH_SLOTS_COUNT = 3;

    /// <summary>Additional research slots for paying players.</summary>
    public const int VIP_RESEARCH_SLOTS_COUNT = 1;
    public const int NB_MAX_RESEARCH_COMMON = 1;
    public const int NB_MAX_RESEARCH_VIP = 2;
    public const int TUTORIAL_LEAGUE = 9;

    public const string FULL_TIMER_NO_TIME_STRING = "--:--.--";
    public const string MAX_TIME_STRING = "99:99.99";
    public const string NO_SPEED_STRING = "---";
    public const string NO_TIME_STRING = "--:--:--";
    public const string PASS_ICON_PATH = "GUI/Kivo/Sprites/Shop/SeasonPass/eventPassLogo";
    public const string SEASON_PASS_NONE = "NONE";

    /// <summary>The name of the helmet object in the driver's model.</summary>
    public const string HELMET_MODEL_HIERARCHY_NAME = "helmet_pilote";

    // The names of stored settings.
    public const string OVERRIDDEN_ROOT_SERVER_ADDRESS = "overridenRootServerAddress";
    public const string OVERRIDDEN_PING_ADDRESS = "overridenPingAddress";
    public const string APP_RATED_KEY = "APP_RATED";
    public const string EULA_ACCEPTED_KEY = "EULA_accepted";
    public const string CAMERA_VIEW_CHOICE = "CameraViewChoice";
    public const string LEAGUE_PROMO_START_KEY = "LeaguePromoStart";
    public const string NB_SINGLE_COMPLETED = "NbSingleCompleted";
    public const string NB_DUELS_COMPLETED = "NbDuelsCompleted";
    public const string SEASON_2020_OFFER_END_EPOCH_KEY = "Season2020OfferEndEpoch";
    public const string SEASON_2020_OFFER_IS_DEFAULT_OFFER = "Season2020OfferIsDefault";
    public const string ASSISTANCE_MODE_KEY = "AssistanceMode";
    public const string ASSISTANCE_CUSTOM_STEERING_KEY = "AssistanceCustomSteering";
    public const string ASSISTANCE_CUSTOM_BRAKES_KEY = "AssistanceCustomBrakes";
    public const string ASSISTANCE_CUSTOM_STABILITY_KEY = "AssistanceCustomStability";
    public const string SENSITIVITY_KEY = "Sensitivity";
    public const string CONTROLLER_MODE_KEY = "ControllerMode";
    public const string CONTROLLER_CONFIG_KEY = "ControllerConfig";
    public const string ASSIST_AI_AWARENESS_KEY = "AssistAIAwareness";
    public const string RACING_LINE_DRAW_MODE_KEY = "RacingLineDrawMode";
    public const string GAMEPAD_BINDINGS_SEEN = "GamepadBindingsSeen";
    public const string FORCE_GAMEPAD_CONTROL = "ForceGamepadControl";

    public static readonly Color GOLD_COLOR = new(0.76f, 0.56f, 0.15f);
    public static readonly Color SILVER_COLOR = new(0.5f, 0.5f, 0.5f);
    public static readonly Color BRONZE_COLOR = new(0.64f, 0.25f, 0f);
    public static readonly Color UNKNOWN_QUALITY_COLOR = new(0.14f, 0.18f, 0.23f);
    public static readonly Color COMPLETED_COLOR = new(0.64f, 0.98f, 0.3f);
    public static readonly Color GREEN_TEXT_COLOR = new(0.63f, 0.98f, 0.3f);
    public static readonly Color RED_TEXT_COLOR = new(0.95f, 0.2f, 0.2f);
    public static readonly Color WHITE_TEXT_COLOR = new(1f, 1f, 1f);
    public static readonly Color OWN_SEASON_PASS_COLOR = new(0.11f, 0.19f, 0.33f);
    public static readonly Color LACK_SEASON_PASS_COLOR = new(0.28f, 0.37f, 0.49f);
    public static readonly Color VALIDATION_GREEN_COLOR = new(0.03f, 0.79f, 0.04f);
    public static readonly Color NEUTRAL_BLUE_COLOR = new(0.28f, 0.37f, 0.49f);
}
