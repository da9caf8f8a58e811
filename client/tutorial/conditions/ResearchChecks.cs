using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

// Conditions that hear from the screens of research. Each has nothing to be written with.

public sealed class ResearchFinishedCheckData : TutorialConditionData
{
    /// <summary>Blueprints in all places count, and not only that in the first.</summary>
    [Authored] internal bool _countsAll;

    public override TutorialConditionType ConditionType => TutorialConditionType.ResearchFinished;
    protected override string AssetName => nameof(ResearchFinishedCheck);
    public override TutorialCondition CreateTutorialCondition() => new ResearchFinishedCheck(_countsAll);
}

/// <summary>The player has seen what a blueprint has become, or has none left.</summary>
public sealed class ResearchFinishedCheck(bool countsAll = false) : TutorialCondition(TutorialConditionType.ResearchFinished)
{
    public override void RegisterCondition()
    {
        base.RegisterCondition();
        if (GameManager.TryGetInstance?.CurrentGameMode is Common.MainMenu.MainMenu && IsNoneLeft()) Latch();
        else if (ResearchManagerUI.TryGetInstance is { } research) research.ResearchFinishedEvent += Latch;
    }

    public override void Delete()
    {
        if (ResearchManagerUI.TryGetInstance is { } research) research.ResearchFinishedEvent -= Latch;
    }

    private bool IsNoneLeft() => countsAll ? ResearchManagerUI.TryGetInstance is { FirstBlueprint: null } : TutorialManager.TryGetInstance?.IsFirstSlotEmpty() == true;
}

public sealed class OpenUpgradePartMenuCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OpenUpgradePartMenu;
    public override TutorialCondition CreateTutorialCondition() => new OpenUpgradePartMenuCheck();
}

/// <summary>The player looks at what a part's next level brings.</summary>
public sealed class OpenUpgradePartMenuCheck() : MenuCondition(TutorialConditionType.OpenUpgradePartMenu)
{
    protected override void Follow(Common.MainMenu.MainMenu menu) => RnDUpgradeMenu.UpgradeMenuOpenEvent += Latch;
    protected override void Unsubscribe() => RnDUpgradeMenu.UpgradeMenuOpenEvent -= Latch;
}

public sealed class PartUpgradedCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.PartUpgraded;
    public override TutorialCondition CreateTutorialCondition() => new PartUpgradedCheck();
}

/// <summary>The player is through with making a part better. Who comes back from elsewhere has left it behind.</summary>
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
            if (TutorialManager.TryGetInstance is { } manager) manager.GameModeStartedEvent += OnGameModeStarted;
        }
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager) manager.GameModeStartedEvent -= OnGameModeStarted;
        RnDUpgradeMenu.UpgradeMenuCloseEvent -= Latch;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not Common.MainMenu.MainMenu) return;
        Log("Menu mode Started !");
        Latch();
    }
}
