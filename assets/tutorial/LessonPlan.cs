using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Assets.Tutorial;

/// <summary>Writes a lesson step by step. Steps have the lesson's number and their place for a number.</summary>
internal sealed class LessonPlan
{
    private const int StepsPerLesson = 100;

    private readonly ContentOutput _content;

    public LessonPlan(ContentOutput content, int id, string name)
    {
        _content = content;
        Data = content.Data<DynamicTutorialData>(name, data => data.Init(id, name, ""));
    }

    public DynamicTutorialData Data { get; }

    public LessonPlan After(int lesson)
    {
        Data._requiredTutorialID = lesson;
        return this;
    }

    /// <summary>The lesson begins with the next duel that its player asks for.</summary>
    public DynamicTutorialData WithRace(OnBoardingTutorial race)
    {
        (Data._triggerCondition, Data._tutorialRuntime) = (Condition<OnBoardingCheckData>(), race);
        return Data;
    }

    /// <summary>A line above the road, from one thing to another.</summary>
    /// <param name="about">Gets a frame.</param>
    /// <param name="before">What has to happen between these words and whatever follows.</param>
    /// <param name="isBelow">The upper line would hide what the words are about.</param>
    /// <param name="longest">Seconds of driving after which nobody needs them any more.</param>
    public void Words(string text, TutorialConditionData? from, TutorialConditionData until, TutorialHighlightAnchorType about = TutorialHighlightAnchorType.NONE,
        bool isBelow = false, string path = LessonPanels.Words, TutorialConditionData? before = null, float longest = 0f)
    {
        Ui.UiKit.UsedTextIds.Add(text);
        TutorialStepData shown = Add(text, TutorialStepType.CustomPanel, from, until);
        shown._maxDrivingSeconds = longest;
        shown._customPanelData = new CustomPanelData { customPanelPath = path, textKeys = isBelow ? ["", text] : [text, ""], highlightTypeKey = about };
        TutorialStepData gone = Add($"{text} goes", TutorialStepType.HideCustomPanel, null, before);
        gone._tutorialStepUniqueID = shown.UniqueID;
        if (before is null) gone._validationConditionType = TutorialConditionType.Auto;
    }

    /// <summary>Notes tell that the player has come so far, once the last step is done.</summary>
    public void Note(OnboardingStepTracking reached) => Data._tutorialSteps[^1]._trackingId = (int)reached;

    /// <summary>The lesson begins by itself in the menu once another one is over, and again in each menu until it is done.</summary>
    public LessonPlan Following(int lesson)
    {
        Data._triggerCondition = Condition<OnTutorialCompletedCheckData>(data => (data._dynamicTutorialUniqueID, data._repeatsIfAborted) = (lesson, true));
        return this;
    }

    /// <summary>The lesson comes after the first ones, whenever something happens.</summary>
    public DynamicTutorialData When(TutorialConditionData trigger)
    {
        (Data._triggerCondition, Data._isOnBoardingTutorial) = (trigger, false);
        return Data;
    }

    /// <summary>Done as soon as it is shown.</summary>
    public TutorialStepData Do(TutorialStepType type)
    {
        TutorialStepData step = Add($"{type}", type, null, null);
        step._validationConditionType = TutorialConditionType.Auto;
        return step;
    }

    /// <summary>One thing, with the screen dark around what it is about.</summary>
    public void Dialog(string text, TutorialHighlightAnchorType about)
    {
        Ui.UiKit.UsedTextIds.Add(text);
        TutorialStepData step = Panel(LessonPanels.Dialog, null);
        step._customPanelData = new CustomPanelData { customPanelPath = LessonPanels.Dialog, textKey = text, highlightTypeKey = about, textAlign = TutorialTextAlignType.Top };
    }

    public void Open(MainMenuPage page) => Do(TutorialStepType.OpenMenuPage)._menuPageToOpen = page;

    /// <summary>A panel that ends its step by itself.</summary>
    public TutorialStepData Panel(string path, TutorialConditionData? from)
    {
        TutorialStepData step = Add(path[(path.LastIndexOf('/') + 1)..], TutorialStepType.CustomPanel, from, null);
        step._customPanelData = new CustomPanelData { customPanelPath = path };
        step._validationConditionType = TutorialConditionType.UserAction;
        return step;
    }

    public TutorialStepData Add(string name, TutorialStepType type, TutorialConditionData? from, TutorialConditionData? until)
    {
        int id = Data.UniqueID * StepsPerLesson + Data._tutorialSteps.Count + 1;
        var step = _content.Data<TutorialStepData>($"{Data.Name} {id}", data => data.Init(id, name, ""));
        step._stepType = type;
        (step._displayCondition, step._displayConditionType) = (from, from?.ConditionType ?? TutorialConditionType.None);
        (step._validationCondition, step._validationConditionType) = (until, until?.ConditionType ?? TutorialConditionType.None);
        Data._tutorialSteps.Add(step);
        return step;
    }

    public T Condition<T>(Action<T>? fill = null) where T : TutorialConditionData => _content.Data($"{typeof(T).Name} {Data._tutorialSteps.Count}", fill);

    /// <param name="seconds">Left until the lights turn green.</param>
    public RaceCountdownCheckData Countdown(float seconds) =>
        Condition<RaceCountdownCheckData>(data => (data._operator, data._goalValue) = (TutorialOperator.LESSER_EQUALS, seconds));

    public RaceTimeCheckData PartOfLap(float part) => Condition<RaceTimeCheckData>(data => data._goalValue = part);

    public PressSpecialCommandCheckData Command(SpecialCommandType command) => Condition<PressSpecialCommandCheckData>(data => data._specialCommand = command);
}
