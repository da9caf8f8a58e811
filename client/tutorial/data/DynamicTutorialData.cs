namespace Zorvik.Kivo.Tutorial;

/// <summary>Stored data of a tutorial: its trigger and its steps. Never changes while the game runs.</summary>
public sealed class DynamicTutorialData : DataAsset
{
    private const int None = -1;

    [Authored]
    internal bool _enabled = true;

    /// <summary>Stored on players' devices, so it must never change.</summary>
    [Authored]
    internal int _uniqueID = None;

    [Authored]
    internal string _name = "Dynamic Tutorial";

    [Authored]
    internal string _path = "";

    /// <summary>Whether the tutorial is only for players in the tutorial league.</summary>
    [Authored]
    internal bool _isOnBoardingTutorial = true;

    [Authored]
    internal List<TutorialStepData> _tutorialSteps = [];

    /// <summary>Without a trigger the tutorial never starts by itself.</summary>
    [Authored]
    internal TutorialConditionData? _triggerCondition;

    /// <summary>Template for extra behaviour of the tutorial. Copied when the tutorial starts.</summary>
    [Authored]
    internal DynamicTutorialRuntime? _tutorialRuntime;

    /// <summary>The tutorial that must be completed first.</summary>
    [Authored]
    internal int _requiredTutorialID = None;

    public bool Enabled => _enabled;
    public int UniqueID => _uniqueID;
    public string Title => _name;
    public string Path
    {
        get => _path;
        set => _path = value;
    }

    public bool IsOnBoardingTutorial => _isOnBoardingTutorial;
    public IReadOnlyList<TutorialStepData> TutorialSteps => _tutorialSteps;
    public TutorialConditionData? TriggerCondition => _triggerCondition.Alive;
    public DynamicTutorialRuntime? TutorialRuntime => _tutorialRuntime.Alive;
    public int RequiredTutorialID => _requiredTutorialID;

    public void Init(int uid, string name, string path)
    {
        _uniqueID = Math.Abs(uid);
        _name = name;
        _path = path;
        _tutorialSteps = [];
    }
}
