namespace Zorvik.Kivo.Tutorial;

// Creates the tutorials from their stored data.
public sealed partial class TutorialManager
{
    public void LoadTutorials()
    {
        _dynamicTutorials = [];
        _onBoardingRaceTutos = [];
        if (_tutorialData == null)
            return;
        foreach (DynamicTutorialData data in _tutorialData.DynamicTutorials)
            if (data != null && data.Enabled)
                _dynamicTutorials.Add(LoadTutorial(data));
    }

    public static DynamicTutorial LoadTutorial(DynamicTutorialData data)
    {
        var tutorial = new DynamicTutorial(
            data.UniqueID,
            data.Title,
            data.IsOnBoardingTutorial,
            data.TriggerCondition?.CreateTutorialCondition()
        );
        tutorial.SetRuntime(data.TutorialRuntime);
        tutorial.SetRequirement(data.RequiredTutorialID);
        foreach (TutorialStepData step in data.TutorialSteps)
            tutorial.AddStep(LoadTutorialStep(step));
        return tutorial;
    }

    public static TutorialSequenceStep LoadTutorialStep(TutorialStepData data)
    {
        var step = new TutorialSequenceStep(data.UniqueID, data.Title, data.StepType, data.TrackingId)
        {
            MaxDrivingSeconds = data.MaxDrivingSeconds,
        };
        step.SetDisplayCondition(data.DisplayConditionType, data.DisplayConditionData?.CreateTutorialCondition());
        step.SetValidationCondition(data.ValidationConditionType, data.ValidationConditionData?.CreateTutorialCondition());
        step.AddAdditionalData(
            data.Dialog,
            data.CustomPanel,
            data.MenuPageToOpen,
            data.PartTabToOpen,
            data.PopupWidgetPath,
            data.PopupType,
            data.TutorialStepUniqueID,
            data.ShowHeaderWidget,
            data.ShowNavigationWidget,
            data.ShowBackButton,
            data.IndicatorType
        );
        return step;
    }
}
