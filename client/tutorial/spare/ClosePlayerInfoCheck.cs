namespace Zorvik.Kivo.Tutorial;

public sealed class ClosePlayerInfoCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.ClosePlayerInfoWidget;

    public override TutorialCondition CreateTutorialCondition() => new ClosePlayerInfoCheck();
}

/// <summary>Met when the player has changed their name, number, helmet or flag.</summary>
public sealed class ClosePlayerInfoCheck() : MenuCondition(TutorialConditionType.ClosePlayerInfoWidget)
{
    protected override bool NeedsMenu => true;

    protected override void Subscribe(Common.MainMenu.MainMenu menu)
    {
        if (menu.UIMainMenu?.Header?.PlayerPanel is { } panel)
            panel.PlayerInfoSubmitedEvent += Latch;
    }

    protected override void Unsubscribe()
    {
        if (Menu?.Header?.PlayerPanel is { } panel)
            panel.PlayerInfoSubmitedEvent -= Latch;
    }
}
