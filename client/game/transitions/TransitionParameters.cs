namespace Transitions;

/// <summary>What the loading screen shows on the way into a mode.</summary>
public class TransitionParameters : DataAsset
{
    private const string FirstLaunchKey = "LOADINGFIRSTLAUNCH_";

    [Authored] internal GameManager.DunvikGameModes _gameMode;
    [Authored] internal bool _isRaceParameter;
    [Authored(Optional = true)] internal string _firstLaunchTip = "";
    [Authored(Optional = true)] internal string _defaultContentBundlePath = "";
    [Authored(Optional = true)] internal List<TransitionTip> _tips = [];
    [Authored] internal bool _haveFirstLaunchBehaviour = true;

    public GameManager.DunvikGameModes GameMode => _gameMode;

    /// <summary>The tips and pictures of all races count too.</summary>
    public bool IsRaceParameter => _isRaceParameter;

    /// <summary>The tip of the first way into this mode.</summary>
    public string FirstLaunchTip => _firstLaunchTip;
    public string DefaultContentBundlePath => _defaultContentBundlePath;

    /// <summary>The hints as content lists them.</summary>
    public List<TransitionTip> AllTips => _tips;

    public List<TransitionTip> GetTips() => _tips.FindAll(tip => tip.Active && tip.TipUniqueId != _firstLaunchTip);
    public TransitionTip? GetTip(string tipId) => _tips.Find(tip => tip.Active && tip.TipUniqueId == tipId);

    public bool IsParameterFirstLaunch() =>
        _haveFirstLaunchBehaviour && (!StoredPrefsHelper.TryGetBool(GetFirstLaunchPlayerPrefKey(), out bool isFirst) || isFirst);

    public string GetFirstLaunchPlayerPrefKey() => FirstLaunchKey + _gameMode;

    /// <summary>The first way into this mode is behind the player.</summary>
    public void SetFirstLaunch() => StoredPrefsHelper.SetBool(GetFirstLaunchPlayerPrefKey(), false);
}
