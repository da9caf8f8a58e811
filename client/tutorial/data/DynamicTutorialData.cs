namespace Zorvik.Kivo.Tutorial;

/// <summary>A lesson as it was written: what begins it, and its steps. Nothing changes it while the game runs.</summary>
public sealed class DynamicTutorialData : DataAsset
{
    private const int None = -1;

    [Authored] internal bool _enabled = true;

    /// <summary>Players' devices keep it: it never changes.</summary>
    [Authored] internal int _uniqueID = None;
    [Authored] internal string _name = "Dynamic Tutorial", _path = "";

    /// <summary>For players in the lessons' league only.</summary>
    [Authored] internal bool _isOnBoardingTutorial = true;
    [Authored] internal List<TutorialStepData> _tutorialSteps = [];

    /// <summary>Without one the lesson never begins by itself.</summary>
    [Authored(Optional = true)] internal TutorialConditionData? _triggerCondition;

    /// <summary>What runs beside the lesson while it lasts.</summary>
    [Authored(Optional = true)] internal DynamicTutorialRuntime? _tutorialRuntime;

    /// <summary>The lesson that has to be over before.</summary>
    [Authored] internal int _requiredTutorialID = None;

    public bool Enabled => _enabled;
    public int UniqueID => _uniqueID;
    public string Title => _name;
    public string Path { get => _path; set => _path = value; }
    public bool IsOnBoardingTutorial => _isOnBoardingTutorial;
    public IReadOnlyList<TutorialStepData> TutorialSteps => _tutorialSteps;
    public TutorialConditionData? TriggerCondition => _triggerCondition != null ? _triggerCondition : null;
    public DynamicTutorialRuntime? TutorialRuntime => _tutorialRuntime != null ? _tutorialRuntime : null;
    public int RequiredTutorialID => _requiredTutorialID;

    /// <summary>Begins a new lesson.</summary>
    public void Init(int uid, string name, string path)
    {
        (_uniqueID, _name, _path) = (Math.Abs(uid), name, path);
        _tutorialSteps = [];
    }
}
