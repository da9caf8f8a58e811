namespace Zorvik.Kivo.Tutorial;

// Conditions that somebody else answers for.

public sealed class OnBoardingCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OnBoarding;
    protected override string AssetName => nameof(OnBoardingCheck);
    public override TutorialCondition CreateTutorialCondition() => new OnBoardingCheck();
}

/// <summary>The manager begins the next lesson of a new player.</summary>
public sealed class OnBoardingCheck() : TutorialCondition(TutorialConditionType.OnBoarding);

public sealed class OnPopupHiddenCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OnPopupHidden;
    public override TutorialCondition CreateTutorialCondition() => new OnPopupHiddenCheck();
}

/// <summary>The popup of the step closes, which ends the step by itself.</summary>
public sealed class OnPopupHiddenCheck() : TutorialCondition(TutorialConditionType.OnPopupHidden);
