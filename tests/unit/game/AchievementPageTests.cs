/*
 * Plays the achievement page in the running game, from reaching an achievement to receiving its
 * reward. Progress is thrown at an achievement's agent, popups announce it, and the page then
 * offers a row whose claim pays tickets into the player's wallet. One test kills the game in the
 * middle of the claim and starts it again. The other claims two rewards in a row through helpers
 * that build on each other, so their order matters.
 */
using Zorvik.Achievements;
using Zorvik.Achievements.UI;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.Animation;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A player who claims the rewards of achievements.</summary>
public sealed class AchievementPageTests : ShippedGameTest
{
    /// <summary>
    /// Read through the singleton on each use, because a test may kill and relaunch the game.
    /// </summary>
    private static AchievementManager Achieved => AchievementManager.Instance;

    /// <summary>A reward is paid once, even if the game is closed during the reward's animation.</summary>
    [Fact]
    public void RewardIsPaidOnceIfTheGameIsKilledDuringItsAnimation()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Achieved.GetAgent(Achieved.GetAchievements().Find(static each => each.CommonId == "DUELS_3")!)!.ThrowProgressChangedEvent(3);
        StepFrames(3);
        // While the message is shown, the services receive the progress.
        Canvas news = Scenes.FindComponent<AchievementPopupManager>()!._canvas;
        // The page is opened only after the popup canvas has switched itself off, so the popup
        // can't get in the way of the input.
        Await(() => !news.SceneObject.ActiveSelf, "the end of the news");
        // Read before the claim, as the basis for the exact amount expected after the relaunch.
        float tickets = KivoPlayerProfile.Current!.WalletProfile.KivoTickets;
        var menu = Scenes.FindComponent<UIAchievementMenu>(includeInactive: true)!;
        // The list is opened with the mouse, and the reward is claimed with a key.
        Point();
        menu.Open();
        StepFrames(20);
        InputDriver.Press(Key.Return);
        StepFrames(3);
        InputDriver.Release(Key.Return);
        // The flying numbers show that the claim has been accepted and its animation has begun.
        Await(static () => Scenes.FindComponent<TextCounterTransfertAnimation.Increment>() != null, "the numbers");
        // Lets at least 200 ms of real time pass along with the ten frames, so work that doesn't
        // depend on frames can also go on before the kill.
        for (int i = 0; i < 10; i++)
        {
            StepFrames(1);
            Thread.Sleep(20);
        }
        // If the animation had already ended, the kill would come too late to test anything.
        Assert.True(Scenes.FindComponent<TextCounterTransfertAnimation.Increment>() != null);
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        // Gives a second payment after the relaunch time to show up. Two payments would give 4
        // tickets more instead of 2.
        StepFrames(60);
        Assert.Equal(tickets + 2f, KivoPlayerProfile.Current!.WalletProfile.KivoTickets);
        // The former menu belonged to the killed game, so it has to be looked up again.
        menu = Scenes.FindComponent<UIAchievementMenu>(includeInactive: true)!;
        menu.Open();
        StepFrames(5);
        // The achievement may still be listed, but not with a visible button to claim it. Cells
        // that aren't achievement rows are ignored.
        Assert.DoesNotContain(menu.GridLayout.RectChildrens, static cell =>
            cell.GetComponent<AchievementItem>() is { CurrentAchivement.CommonId: "DUELS_3" } row
            && row._rewardButton.SceneObject.ActiveInHierarchy
        );
    }

    [Fact]
    public void ClaimedAchievementIsReplacedByTheNextOne()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ReachTwoAchievements();
        var menu = Scenes.FindComponent<UIAchievementMenu>(includeInactive: true)!;
        menu.Open();
        StepFrames(5);
        // The claim by key has to come first: it takes the top row, and the second helper expects
        // its achievement in the row below.
        ClaimWithAKey(menu);
        CloseThePageWhileClaiming(menu);
    }

    /// <summary>Reaches two achievements at once. Their messages appear one after the other.</summary>
    private static void ReachTwoAchievements()
    {
        Canvas news = Scenes.FindComponent<AchievementPopupManager>()!._canvas;
        Assert.False(news.SceneObject.ActiveSelf);
        // Progress of 3 reaches both achievements but not their successors, DUELS_30 and
        // LEAGUES_5, which the later helpers expect in the list.
        foreach (string id in new[] { "DUELS_3", "LEAGUES_2" })
            Achieved.GetAgent(Achieved.GetAchievements().Find(each => each.CommonId == id)!)!.ThrowProgressChangedEvent(3);
        StepFrames(3);
        AchievementPopup[] messages = news.GetComponentsInChildren<AchievementPopup>();
        // Both popups exist at once, but only the first one moves while the second waits.
        Assert.Equal([true, false], messages.Select(static popup => popup._popupTranslator.IsMoving()));
        // Messages that are still waiting use the language that was selected in the meantime.
        LanguageManager.Instance.ChangeLanguage("ger", save: false);
        Assert.Equal(["Duellant", "Aufsteiger"], messages.Select(static popup => popup._popupTitle.Text));
        // Switching back to English keeps the rest of the test in its starting language.
        LanguageManager.Instance.ChangeLanguage("eng", save: false);
        Await(() => !news.SceneObject.ActiveSelf, "the end of the news");
    }

    /// <summary>Claims the first reward. Numbers fly to the counter, the row leaves, and the next achievement of its kind takes its place.</summary>
    private static void ClaimWithAKey(UIAchievementMenu menu)
    {
        float tickets = KivoPlayerProfile.Current!.WalletProfile.KivoTickets;
        AchievementItem row = menu.GridLayout.GetActiveChildById(0)!.GetComponent<AchievementItem>()!;
        Assert.Equal("DUELS_3", row.CurrentAchivement!.CommonId);
        Assert.True(row._rewardButton.SceneObject.ActiveSelf);
        // A key acts on the selected object, so the row must be selected before Return is pressed.
        EventSystem.Current!.Select(row.SceneObject);
        StepFrames(20);
        InputDriver.Press(Key.Return);
        StepFrames(3);
        InputDriver.Release(Key.Return);
        int flying = 0;
        float furthest = 0f;
        // The condition runs again and again while waiting, so it also samples the animation: the
        // highest count of flying numbers and the leftmost position of the row. After the wait,
        // both would be gone.
        Await(
            () =>
            {
                flying = Math.Max(flying, Scenes.FindComponents<TextCounterTransfertAnimation.Increment>().Count);
                furthest = Math.Min(furthest, row.UiRect.LocalPosition.X);
                // There may be no top row for a moment while the list changes, hence the null
                // checks.
                AchievementItem? top = menu.GridLayout.GetActiveChildById(0)?.GetComponent<AchievementItem>();
                return top?.CurrentAchivement is { CommonId: "DUELS_30" };
            },
            "the next one"
        );
        StepFrames(3);
        // The row starts near 0 and leaves to the left, so its position must fall below -500. The
        // message prints both samples if one is wrong.
        Assert.True(flying > 0 && furthest < -500f, $"{flying} {furthest}");
        Assert.Equal(tickets + 2f, KivoPlayerProfile.Current.WalletProfile.KivoTickets);
        // A row that left the list but stayed in the hierarchy would make these counts differ.
        Assert.Equal(menu.GridLayout.RectChildrens.Count, menu.GridLayout.Transform.ChildCount);
        // The selection moves to the new top row, so the player can go on with the keys.
        Assert.Same(menu.GridLayout.GetActiveChildById(0)!.SceneObject, EventSystem.Current.Selected);
    }

    /// <summary>Claims a reward with the mouse, and closes the page during the animation. The list is still correct afterwards.</summary>
    private void CloseThePageWhileClaiming(UIAchievementMenu menu)
    {
        AchievementItem row = menu.GridLayout.GetActiveChildById(1)!.GetComponent<AchievementItem>()!;
        Assert.Equal("LEAGUES_2", row.CurrentAchivement!.CommonId);
        Point();
        // With the mouse, the button takes the click and the row itself isn't interactable. With
        // the keys, the row is selected instead.
        Assert.Equal((false, true), (row.Interactable, row._rewardButton.Interactable));
        row._rewardButton.Clicked.Invoke();
        // At -100 the row is still on its way, as it travels beyond -500, so closing the page
        // interrupts the animation.
        Await(() => row.UiRect.LocalPosition.X < -100f, "the row on its way");
        menu.Close();
        StepFrames(2);
        menu.Open();
        StepFrames(5);
        // The successor must be visible although the animation never ended on an open page. Its
        // position in the list doesn't matter here.
        Assert.Contains(menu.GridLayout.RectChildrens, static cell =>
            cell.GetComponent<AchievementItem>() is { SceneObject.ActiveInHierarchy: true, CurrentAchivement.CommonId: "LEAGUES_5" }
        );
    }

    private void Point()
    {
        // Two positions guarantee a movement. If the mouse already rests on the first one, the
        // step from 300 to 320 still counts as pointing.
        foreach (float at in new[] { 300f, 320f })
        {
            InputDriver.MoveMouse(new Vector2(at, 300f));
            StepFrames(2);
        }
        Assert.True(Zorvik.Inputs.InputManager.IsPointing);
    }
}
