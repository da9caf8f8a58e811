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

/// <summary>Marks a step that ends when its popup closes. The popup ends the step directly, not through this condition.</summary>
public sealed class OnPopupHiddenCheck() : TutorialCondition(TutorialConditionType.OnPopupHidden);
