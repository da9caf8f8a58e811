using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

// Conditions that use events of the research screens.

public sealed class ResearchFinishedCheckData : TutorialConditionData
{
    /// <summary>Whether to check all research slots instead of only the first.</summary>
    [Authored]
    internal bool _countsAll;

    public override TutorialConditionType ConditionType => TutorialConditionType.ResearchFinished;
    protected override string AssetName => nameof(ResearchFinishedCheck);

    public override TutorialCondition CreateTutorialCondition() => new ResearchFinishedCheck(_countsAll);
}

/// <summary>Met when the player has seen the parts from a blueprint. In the main menu, met immediately if the first research slot is empty.</summary>
/// <param name="countsAll">Whether all research slots must be empty, not only the first.</param>
public sealed class ResearchFinishedCheck(bool countsAll = false) : TutorialCondition(TutorialConditionType.ResearchFinished)
{
    public override void RegisterCondition()
    {
        base.RegisterCondition();
        if (GameManager.TryGetInstance?.CurrentGameMode is Common.MainMenu.MainMenu && IsNoneLeft())
            Latch();
        else if (ResearchManagerUI.TryGetInstance is { } research)
            research.ResearchFinishedEvent += Latch;
    }

    public override void Delete()
    {
        if (ResearchManagerUI.TryGetInstance is { } research)
            research.ResearchFinishedEvent -= Latch;
    }

    private bool IsNoneLeft() =>
        countsAll
            ? ResearchManagerUI.TryGetInstance is { FirstBlueprint: null }
            : TutorialManager.TryGetInstance?.IsFirstSlotEmpty() == true;
}

public sealed class OpenUpgradePartMenuCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OpenUpgradePartMenu;

    public override TutorialCondition CreateTutorialCondition() => new OpenUpgradePartMenuCheck();
}

/// <summary>Met when the player opens the upgrade menu of a part.</summary>
public sealed class OpenUpgradePartMenuCheck() : MenuCondition(TutorialConditionType.OpenUpgradePartMenu)
{
    protected override void Subscribe(Common.MainMenu.MainMenu menu) => RnDUpgradeMenu.UpgradeMenuOpenEvent += Latch;

    protected override void Unsubscribe() => RnDUpgradeMenu.UpgradeMenuOpenEvent -= Latch;
}

public sealed class PartUpgradedCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.PartUpgraded;

    public override TutorialCondition CreateTutorialCondition() => new PartUpgradedCheck();
}

/// <summary>Met when the player closes the upgrade menu, or returns to the main menu from elsewhere.</summary>
public sealed class PartUpgradedCheck() : TutorialCondition(TutorialConditionType.PartUpgraded)
{
    public override void RegisterCondition()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is Common.MainMenu.MainMenu)
        {
            Log("Mode is already Menu");
            RnDUpgradeMenu.UpgradeMenuCloseEvent += Latch;
        }
        else
        {
            Log("Mode is not Menu, Waiting ...");
            if (TutorialManager.TryGetInstance is { } manager)
                manager.GameModeStartedEvent += OnGameModeStarted;
        }
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.GameModeStartedEvent -= OnGameModeStarted;
        RnDUpgradeMenu.UpgradeMenuCloseEvent -= Latch;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not Common.MainMenu.MainMenu)
            return;
        Log("Menu mode Started !");
        Latch();
    }
}
