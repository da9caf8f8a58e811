namespace Transitions;

/// <summary>Settings for the loading screen before a mode.</summary>
public class TransitionParameters : DataAsset
{
    private const string FirstLaunchKey = "LOADINGFIRSTLAUNCH_";

    [Authored]
    internal GameManager.DunvikGameModes _gameMode;

    [Authored]
    internal bool _isRaceParameter;

    [Authored]
    internal string _firstLaunchTip = "";

    [Authored]
    internal string _defaultContentBundlePath = "";

    [Authored]
    internal List<TransitionTip> _tips = [];

    [Authored]
    internal bool _haveFirstLaunchBehaviour = true;

    public GameManager.DunvikGameModes GameMode => _gameMode;

    /// <summary>Whether the mode is a race. Its loading screen then also shows the tips and images that all races share.</summary>
    public bool IsRaceParameter => _isRaceParameter;

    /// <summary>The tip for the first time that the player enters this mode.</summary>
    public string FirstLaunchTip => _firstLaunchTip;
    public string DefaultContentBundlePath => _defaultContentBundlePath;

    /// <summary>All tips in content, including inactive ones.</summary>
    public List<TransitionTip> AllTips => _tips;

    public List<TransitionTip> GetTips() => _tips.FindAll(tip => tip.Active && tip.TipUniqueId != _firstLaunchTip);

    public TransitionTip? GetTip(string tipId) => _tips.Find(tip => tip.Active && tip.TipUniqueId == tipId);

    public bool IsParameterFirstLaunch() =>
        _haveFirstLaunchBehaviour && (!StoredPrefsHelper.TryGetBool(GetFirstLaunchPlayerPrefKey(), out bool isFirst) || isFirst);

    public string GetFirstLaunchPlayerPrefKey() => FirstLaunchKey + _gameMode;

    /// <summary>Stores that the player has entered this mode before.</summary>
    public void SetFirstLaunch() => StoredPrefsHelper.SetBool(GetFirstLaunchPlayerPrefKey(), false);
}
