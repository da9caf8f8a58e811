using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Stored data of a step: when it is shown, what it does, and what ends it.</summary>
public sealed class TutorialStepData : DataAsset
{
    private const int None = -1;

    /// <summary>Stored on players' devices, so it must never change. Unique among all steps.</summary>
    [Authored]
    internal int _uniqueID = None;

    [Authored]
    internal string _name = "Tutorial Step";

    [Authored]
    internal string _path = "";

    [Authored]
    internal TutorialStepType _stepType;

    /// <summary>Without a condition the step is shown immediately.</summary>
    [Authored]
    internal TutorialConditionType _displayConditionType;

    [Authored]
    internal TutorialConditionData? _displayCondition;

    [Authored]
    internal TutorialConditionType _validationConditionType;

    /// <summary>Seconds of driving after which the step ends in any case; 0 for no limit.</summary>
    [Authored]
    internal float _maxDrivingSeconds;

    [Authored]
    internal TutorialConditionData? _validationCondition;

    /// <summary>The step's number in analytics, sent when the step is done.</summary>
    [Authored]
    internal int _trackingId = None;

    [Authored]
    internal DialogData _dialogData = new();

    [Authored]
    internal CustomPanelData _customPanelData = new();

    [Authored]
    internal MainMenuPage _menuPageToOpen;

    [Authored]
    internal PartCategory _partTabToOpen;

    [Authored]
    internal string _popupWidgetPath = "";

    [Authored]
    internal PopupType _popupType = PopupType.Undefined;

    /// <summary>For <see cref="TutorialStepType.HideCustomPanel"/>: the step whose panel is removed. It belongs to the same tutorial.</summary>
    [Authored]
    internal int _tutorialStepUniqueID = None;

    [Authored]
    internal bool _showHeaderWidget;

    [Authored]
    internal bool _showNavigationWidget;

    [Authored]
    internal bool _showBackButton;

    [Authored]
    internal IndicatorType _indicatorType;

    public int UniqueID => _uniqueID;
    public string Title => _name;
    public string Path
    {
        get => _path;
        set => _path = value;
    }

    public TutorialStepType StepType => _stepType;
    public TutorialConditionType DisplayConditionType => _displayConditionType;
    public TutorialConditionType ValidationConditionType => _validationConditionType;
    public float MaxDrivingSeconds => _maxDrivingSeconds;
    public TutorialConditionData? DisplayConditionData => _displayCondition.Alive;
    public TutorialConditionData? ValidationConditionData => _validationCondition.Alive;
    public DialogData Dialog => _dialogData;
    public CustomPanelData CustomPanel => _customPanelData;
    public string PopupWidgetPath => _popupWidgetPath;
    public PopupType PopupType => _popupType;
    public MainMenuPage MenuPageToOpen => _menuPageToOpen;
    public PartCategory PartTabToOpen => _partTabToOpen;
    public int TutorialStepUniqueID => _tutorialStepUniqueID;
    public bool ShowHeaderWidget => _showHeaderWidget;
    public bool ShowNavigationWidget => _showNavigationWidget;
    public bool ShowBackButton => _showBackButton;
    public IndicatorType IndicatorType => _indicatorType;
    public int TrackingId => _trackingId;

    public void Init(int uid, string name, string path)
    {
        _uniqueID = Math.Abs(uid);
        _name = name;
        _path = path;
    }
}
