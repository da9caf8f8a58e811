using Zorvik.Achievements;
using Zorvik.Kivo.Player;
using Zorvik.UI;
using Zorvik.UI.Animation;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A player who claims what he has achieved.</summary>
public sealed class AchievementPageTests : ShippedGameTest
{
    private static AchievementManager Achieved => AchievementManager.Instance;

    [Fact]
    public void AClaimedRowMakesRoomForTheNext()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Achievement first = Achieved.GetAchievements().Find(static each => each.CommonId == "DUELS_3")!;
        Achieved.GetAgent(first)!.ThrowProgressChangedEvent(3);
        float tickets = KivoPlayerProfile.Current!.WalletProfile.KivoTickets;
        var menu = Scenes.FindComponent<UIAchievementMenu>(includeInactive: true)!;
        menu.Open();
        StepFrames(5);
        AchievementItem row = menu.GridLayout.GetActiveChildById(0)!.GetComponent<AchievementItem>()!;
        Assert.Equal((first, true), (row.CurrentAchivement, row._rewardButton.ActiveSelf));
        EventSystem.Current!.Select(row.SceneObject);
        InputDriver.Press(Key.Return);
        StepFrames(3);
        InputDriver.Release(Key.Return);
        int flying = 0;
        float furthest = 0f;
        Await(() =>
        {
            flying = Math.Max(flying, Scenes.FindComponents<TextCounterTransfertAnimation.Increment>().Count);
            furthest = Math.Min(furthest, row.UiRect.LocalPosition.X);
            return menu.GridLayout.GetActiveChildById(0)?.GetComponent<AchievementItem>()!.CurrentAchivement is { CommonId: "DUELS_30" };
        }, "the next one");
        StepFrames(3);
        Assert.True(flying > 0 && furthest < -500f, $"{flying} {furthest}");
        Assert.Equal(tickets + 2f, KivoPlayerProfile.Current.WalletProfile.KivoTickets);
        Assert.Equal(menu.GridLayout.RectChildrens.Count, menu.GridLayout.Transform.ChildCount);
        Assert.Same(menu.GridLayout.GetActiveChildById(0)!.SceneObject, EventSystem.Current.Selected);
    }
}
