namespace Zorvik.Kivo.Tutorial;

// Conditions that don't watch anything: other code reports that they are met.

public sealed class OnBoardingCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OnBoarding;
    protected override string AssetName => nameof(OnBoardingCheck);
    public override TutorialCondition CreateTutorialCondition() => new OnBoardingCheck();
}

/// <summary>Met when the manager starts the next onboarding tutorial.</summary>
public sealed class OnBoardingCheck() : TutorialCondition(TutorialConditionType.OnBoarding);

public sealed class OnPopupHiddenCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OnPopupHidden;
    public override TutorialCondition CreateTutorialCondition() => new OnPopupHiddenCheck();
}

/// <summary>Met when the step's popup closes. The popup then ends the step directly.</summary>
public sealed class OnPopupHiddenCheck() : TutorialCondition(TutorialConditionType.OnPopupHidden);
