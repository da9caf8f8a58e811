using Zorvik.Rendering;

/// <summary>An entry on the stack of modes: a mode with its scene and its data.</summary>
public sealed class GameModeRuntimeData : IDeletable
{
    private readonly GameManager.DunvikGameModes _modeType;
    private readonly GameModeRule? _gameModeRule;
    private string? _sceneName;
    private string _rawSceneName;
    private IGameModeData? _runtimeData;
    private IGameMode? _runtimeGameMode;
    private IGameModeSettings? _runtimeSettings;

    public GameModeRuntimeData(string rawSceneName, GameManager.DunvikGameModes modeType, IGameModeData? gameModeData = null)
    {
        _rawSceneName = rawSceneName;
        _modeType = modeType;
        _runtimeData = gameModeData;
        _gameModeRule = GameManager.Instance.GameModeRules.Find(rule => rule.Mode == modeType);
    }

    /// <summary>The loaded scene: `RawSceneName`, or its variant for the graphics quality and the number of players.</summary>
    public string SceneName
    {
        get => _sceneName ??= GraphicsQualityHelper.ComputeQualityProfiledSceneName(_rawSceneName);
        set => _sceneName = value;
    }

    public string RawSceneName => _rawSceneName;

    public string GameModeRawSceneName
    {
        get => _rawSceneName;
        set => _rawSceneName = value;
    }

    public GameManager.DunvikGameModes ModeType => _modeType;
    public GameModeRule? Rule => _gameModeRule;
    public IGameModeData? RuntimeData => _runtimeData;

    /// <summary>The mode itself, found in the loaded scenes.</summary>
    public IGameMode? RuntimeGameMode
    {
        get => _runtimeGameMode.Alive;
        set => _runtimeGameMode = value;
    }

    /// <summary>The mode's settings, found in the loaded scenes.</summary>
    public IGameModeSettings? RuntimeSettings
    {
        get => _runtimeSettings.Alive;
        set => _runtimeSettings = value;
    }

    /// <summary>The entry's scene, then the scenes attached to its mode.</summary>
    internal IEnumerable<string> SceneNames => [SceneName, .. _gameModeRule?.AttachedScenes ?? []];

    public void Delete()
    {
        _runtimeData?.Delete();
        _runtimeData = null;
        _runtimeGameMode = null;
        RuntimeSettings?.Delete();
        _runtimeSettings = null;
    }
}
