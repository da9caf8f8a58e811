using Zorvik.Kivo.Tutorial;
using Zorvik.Tests.Game;

namespace Zorvik.Tests.Tutorial;

/// <summary>How lessons wait, run and end, without any screen.</summary>
public sealed class LessonTests : GameTest
{
    private readonly TutorialManager _manager;

    public LessonTests()
    {
        var holder = new SceneObject("Lessons");
        holder.AddComponent<Canvas>();
        _manager = holder.AddComponent<TutorialManager>();
    }

    [Fact]
    public void LessonStepsFollowEachOtherAndAreStored()
    {
        DynamicTutorial lesson = Make(7);
        lesson.RegisterTutorial();
        lesson.UpdateTutorial();
        Assert.Equal(TutorialState.Registered, lesson.State);
        lesson.TriggerCondition!.Validated = true;
        lesson.UpdateTutorial();
        TutorialSequenceStep first = lesson.TutorialSequence[0];
        TutorialSequenceStep second = lesson.TutorialSequence[1];
        Assert.Equal((TutorialState.Active, TutorialState.Inactive), (first.State, second.State));

        // The second step is completed before it is shown, which still counts.
        first.ValidateStep();
        second.ValidationCondition!.Validated = true;
        Assert.Equal(TutorialState.Registered, second.State);
        second.DisplayCondition!.Validated = true;
        lesson.UpdateTutorial();
        Assert.Equal(TutorialState.Active, second.State);
        lesson.UpdateTutorial();
        Assert.True(lesson.SequenceComplete);
        Assert.True(_manager.IsTutorialComplete(7));
        Assert.True(StoredPrefsHelper.HasKey("SL1_TutorialStep_701"));
    }

    [Fact]
    public void LessonWaitsForTheRequiredLesson()
    {
        DynamicTutorial before = Make(1);
        DynamicTutorial after = Make(2);
        after.SetRequirement(1);
        after.RegisterTutorial();
        after.TriggerCondition!.Validated = true;
        after.UpdateTutorial();
        Assert.Equal((TutorialState.Registered, false), (after.State, after.TriggerCondition.Validated));
        before.CompleteSequence();
        after.TriggerCondition.Validated = true;
        after.UpdateTutorial();
        Assert.Equal(TutorialState.Active, after.State);
    }

    [Fact]
    public void ResetLessonRestartsAtItsFirstStep()
    {
        DynamicTutorial lesson = Make(3);
        lesson.RegisterTutorial();
        lesson.TriggerCondition!.RaiseValidationEvent();
        lesson.TutorialSequence[0].ValidateStep();
        lesson.ResetTutorial();
        lesson.TutorialSequence[0].ValidateStep();
        Assert.Equal(TutorialState.Registered, lesson.State);
        Assert.Equal(TutorialState.Inactive, lesson.TutorialSequence[0].State);
        lesson.TriggerCondition.Validated = true;
        lesson.UpdateTutorial();
        Assert.Equal(TutorialState.Active, lesson.TutorialSequence[0].State);
    }

    /// <summary>
    /// The lesson about upgrades is about the part in the first socket of the deck. It ends immediately if this socket is empty or the part can't be
    /// upgraded yet.
    /// </summary>
    [Fact]
    public void UpgradeLessonEndsIfNoPartCanBeUpgraded()
    {
        var step = new TutorialSequenceStep(601, "next level", TutorialStepType.OpenUpgradePanel, -1);
        step.SetValidationCondition(TutorialConditionType.OpenUpgradePartMenu, new OpenUpgradePartMenuCheck());
        var lesson = new DynamicTutorial(6, "Lesson 6", isOnBoardingTutorial: false, new OnBoardingCheck());
        lesson.AddStep(step);
        lesson.RegisterTutorial();
        lesson.TriggerCondition!.RaiseValidationEvent();
        Assert.True(lesson.SequenceComplete);
    }

    [Theory]
    [InlineData(TutorialStepType.CustomPanel, TutorialConditionType.UserAction)]
    [InlineData(TutorialStepType.Dialog, TutorialConditionType.UserAction)]
    [InlineData(TutorialStepType.LoadPopup, TutorialConditionType.OnPopupHidden)]
    public void LessonStepWithAMissingPanelIsSkipped(TutorialStepType type, TutorialConditionType end)
    {
        var step = new TutorialSequenceStep(501, "panel", type, -1);
        step.SetValidationCondition(end, null);
        step.AddAdditionalData(
            new DialogData(),
            new CustomPanelData { customPanelPath = "GUI/Nothing" },
            default,
            default,
            "GUI/Nothing",
            default,
            -1,
            false,
            false,
            false,
            default
        );
        var lesson = new DynamicTutorial(5, "Lesson 5", isOnBoardingTutorial: false, new OnBoardingCheck());
        lesson.AddStep(step);
        lesson.RegisterTutorial();
        lesson.TriggerCondition!.RaiseValidationEvent();
        Await(() => lesson.SequenceComplete);
        ClearErrors();
    }

    [Fact]
    public void TutorialConditionStaysValidatedUntilReset()
    {
        var condition = new OnBoardingCheck();
        int raised = 0;
        void Count() => raised++;
        condition.ConditionValidated += Count;
        condition.ConditionValidated += Count;
        condition.Validated = true;
        condition.CheckCondition();
        Assert.Equal(0, raised);
        condition.RegisterCondition();
        condition.Validated = false;
        condition.CheckCondition();
        Assert.Equal((1, true), (raised, condition.Validated));
        condition.ResetCondition();
        condition.CheckCondition();
        condition.ConditionValidated -= Count;
        condition.RaiseValidationEvent();
        Assert.Equal(1, raised);
    }

    /// <summary>
    /// Makes a lesson with two steps. The first step lasts until the test ends it. The second step waits for one condition before it is shown, and
    /// for another before it ends.
    /// </summary>
    private static DynamicTutorial Make(int id)
    {
        var lesson = new DynamicTutorial(id, $"Lesson {id}", isOnBoardingTutorial: false, new OnBoardingCheck());
        lesson.AddStep(new TutorialSequenceStep(id * 100 + 1, "first", TutorialStepType.Undefined, -1));
        var second = new TutorialSequenceStep(id * 100 + 2, "second", TutorialStepType.Undefined, -1);
        second.SetDisplayCondition(TutorialConditionType.OnPopupHidden, new OnPopupHiddenCheck());
        second.SetValidationCondition(TutorialConditionType.OnTutorialStepCompleted, new OnPopupHiddenCheck());
        lesson.AddStep(second);
        return lesson;
    }
}
