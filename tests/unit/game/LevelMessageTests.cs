using MessageBoard;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>
/// Tests the message that appears when the game itself computes a new level. New levels from the services are shown in a different window.
/// </summary>
public sealed class LevelMessageTests : ShippedGameTest
{
    [Fact]
    public void SeveralNewPlayerLevelsShowOneMessage()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(30);
        LevelUpHandler handler = LevelUpHandler.Instance;
        uint level = QuorPlayerHelper.GetCurrentLevel() + 2;
        ReachLevel(level);
        Await(() => handler.Menu is not null, "the message");
        StepFrames(3);
        // Players see levels counted from 0, here and in the menu.
        Assert.Equal($"{level - 1}", handler.Menu!._level.Text);
        Assert.IsType<LevelUpUIMenuContext>(handler.Menu.MenuContext);
        // Each press skips one step: the level, the intro of the new content, and the rest.
        for (int step = 0; step < 3; step++)
        {
            InputDriver.Press(Key.Escape);
            StepFrames(3);
            InputDriver.Release(Key.Escape);
            StepFrames(6);
        }
        Await(() => handler.Menu is null && !ReferenceEquals(ModalWindowQueue.Instance.CurrentWindow, handler), "the end of the message");
        StepFrames(60);
        Assert.False(handler.LevelUpMessageMenuContainer!.ContainedMenuEnabled);
        // Without input the message closes by itself.
        ReachLevel(level + 1);
        Await(() => handler.Menu is not null, "the next one");
        Await(() => handler.Menu is null, "the end of the message");
    }

    /// <summary>An open dialog prevents the message, which is then shown on the world map.</summary>
    [Fact]
    public void LevelUpMessageBlockedByADialogAppearsOnTheMap()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(30);
        LevelUpHandler handler = LevelUpHandler.Instance;
        ConfirmDialogManager.Instance.QueueDialog(
            "RETURN_TITLE_SCREEN",
            null,
            removeCloseButton: true,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        handler.Show();
        Assert.False(handler.LevelUpMessageMenuContainer!.ContainedMenuEnabled);
        ConfirmDialogManager.Instance.DiscardTopDialog();
        StepFrames(60);
        Assert.Null(handler.Menu);
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        Await(() => handler.Menu is not null, "the message");
        Assert.Equal(DunvikGameModes.Map, Manager.CurrentGameModeType);
    }

    private static void ReachLevel(uint level)
    {
        var missing = QuorPlayerHelper.GetLevelRequiredXP(level) - QuorPlayerHelper.GetCurrentXP();
        QuorPlayerHelper.AddExperience((int)missing, silent: true);
    }
}
