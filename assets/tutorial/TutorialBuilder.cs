using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Assets.Tutorial;

/// <summary>Builds a tutorial step by step. A step's ID consists of the tutorial's ID and the step's number.</summary>
internal sealed class TutorialBuilder
{
    private const int StepsPerTutorial = 100;

    private readonly ContentOutput _content;

    public TutorialBuilder(ContentOutput content, int id, string name)
    {
        _content = content;
        Data = content.Data<DynamicTutorialData>(name, data => data.Init(id, name, ""));
    }

    public DynamicTutorialData Data { get; }

    public TutorialBuilder After(int lesson)
    {
        Data._requiredTutorialID = lesson;
        return this;
    }

    /// <summary>Makes the tutorial one of a new player's first duels.</summary>
    public DynamicTutorialData WithRace(OnBoardingTutorial race)
    {
        Data._triggerCondition = Condition<OnBoardingCheckData>();
        Data._tutorialRuntime = race;
        return Data;
    }

    /// <summary>Shows a text from one event until another, usually at the top of the screen.</summary>
    /// <param name="about">The object that gets a frame.</param>
    /// <param name="before">An event that must happen before the next step begins, or null.</param>
    /// <param name="isBelow">Whether the text is at the bottom of the screen instead.</param>
    /// <param name="longest">Seconds of driving after which the text is hidden; 0 for no limit.</param>
    public void AddText(
        string text,
        TutorialConditionData? from,
        TutorialConditionData until,
        TutorialHighlightAnchorType about = TutorialHighlightAnchorType.NONE,
        bool isBelow = false,
        string path = TutorialPanels.Words,
        TutorialConditionData? before = null,
        float longest = 0f
    )
    {
        Ui.UiKit.UsedTextIds.Add(text);
        TutorialStepData shown = Add(text, TutorialStepType.CustomPanel, from, until);
        shown._maxDrivingSeconds = longest;
        shown._customPanelData = new CustomPanelData
        {
            customPanelPath = path,
            textKeys = isBelow ? ["", text] : [text, ""],
            highlightTypeKey = about,
        };
        TutorialStepData gone = Add($"{text} goes", TutorialStepType.HideCustomPanel, null, before);
        gone._tutorialStepUniqueID = shown.UniqueID;
        if (before is null)
            gone._validationConditionType = TutorialConditionType.Auto;
    }

    /// <summary>Reports progress to the analytics services when the player completes the step that was added last.</summary>
    public void TrackProgress(OnboardingStepTracking reached) => Data._tutorialSteps[^1]._trackingId = (int)reached;

    /// <summary>
    /// Starts the tutorial in the main menu after another tutorial. It repeats whenever the menu opens, until the player completes it.
    /// </summary>
    public TutorialBuilder StartAutomaticallyAfter(int lesson)
    {
        Data._triggerCondition = Condition<OnTutorialCompletedCheckData>(data =>
        {
            data._dynamicTutorialUniqueID = lesson;
            data._repeatsIfAborted = true;
        });
        return this;
    }

    /// <summary>Starts the tutorial on an event, also after the player has left the tutorial league.</summary>
    public DynamicTutorialData StartOn(TutorialConditionData trigger)
    {
        Data._triggerCondition = trigger;
        Data._isOnBoardingTutorial = false;
        return Data;
    }

    /// <summary>Adds a step that is completed as soon as it is shown.</summary>
    public TutorialStepData AddAutomaticStep(TutorialStepType type)
    {
        TutorialStepData step = Add($"{type}", type, null, null);
        step._validationConditionType = TutorialConditionType.Auto;
        return step;
    }

    /// <summary>Adds a text about one object, with the rest of the screen darkened.</summary>
    public void Dialog(string text, TutorialHighlightAnchorType about)
    {
        Ui.UiKit.UsedTextIds.Add(text);
        TutorialStepData step = Panel(TutorialPanels.Dialog, null);
        step._customPanelData = new CustomPanelData
        {
            customPanelPath = TutorialPanels.Dialog,
            textKey = text,
            highlightTypeKey = about,
            textAlign = TutorialTextAlignType.Top,
        };
    }

    public void Open(MainMenuPage page) => AddAutomaticStep(TutorialStepType.OpenMenuPage)._menuPageToOpen = page;

    /// <summary>Adds a panel that ends its step itself.</summary>
    public TutorialStepData Panel(string path, TutorialConditionData? from)
    {
        TutorialStepData step = Add(path[(path.LastIndexOf('/') + 1)..], TutorialStepType.CustomPanel, from, null);
        step._customPanelData = new CustomPanelData { customPanelPath = path };
        step._validationConditionType = TutorialConditionType.UserAction;
        return step;
    }

    public TutorialStepData Add(string name, TutorialStepType type, TutorialConditionData? from, TutorialConditionData? until)
    {
        int id = Data.UniqueID * StepsPerTutorial + Data._tutorialSteps.Count + 1;
        var step = _content.Data<TutorialStepData>($"{Data.Name} {id}", data => data.Init(id, name, ""));
        step._stepType = type;
        step._displayCondition = from;
        step._displayConditionType = from?.ConditionType ?? TutorialConditionType.None;
        step._validationCondition = until;
        step._validationConditionType = until?.ConditionType ?? TutorialConditionType.None;
        Data._tutorialSteps.Add(step);
        return step;
    }

    public T Condition<T>(Action<T>? fill = null)
        where T : TutorialConditionData
    {
        return _content.Data($"{typeof(T).Name} {Data._tutorialSteps.Count}", fill);
    }

    /// <param name="seconds">Remaining until the lights turn green.</param>
    public RaceCountdownCheckData Countdown(float seconds) =>
        Condition<RaceCountdownCheckData>(data =>
        {
            data._operator = TutorialOperator.LESSER_EQUALS;
            data._goalValue = seconds;
        });

    public RaceTimeCheckData PartOfLap(float part) => Condition<RaceTimeCheckData>(data => data._goalValue = part);

    public PressSpecialCommandCheckData Command(SpecialCommandType command) =>
        Condition<PressSpecialCommandCheckData>(data => data._specialCommand = command);
}
