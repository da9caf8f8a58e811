namespace Zorvik.Kivo.Tutorial;

// These conditions check nothing themselves. Other code starts the tutorials or ends the steps that use them.

public sealed class OnBoardingCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OnBoarding;
    protected override string AssetName => nameof(OnBoardingCheck);

    public override TutorialCondition CreateTutorialCondition() => new OnBoardingCheck();
}

/// <summary>Met when <see cref="TutorialManager.LaunchNextOnBoardingTutorial"/> starts the next tutorial duel.</summary>
public sealed class OnBoardingCheck() : TutorialCondition(TutorialConditionType.OnBoarding);

public sealed class OnPopupHiddenCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OnPopupHidden;

    public override TutorialCondition CreateTutorialCondition() => new OnPopupHiddenCheck();
}

/// <summary>Marks a step that ends when its popup closes. The popup ends the step directly, not through this condition.</summary>
public sealed class OnPopupHiddenCheck() : TutorialCondition(TutorialConditionType.OnPopupHidden);
