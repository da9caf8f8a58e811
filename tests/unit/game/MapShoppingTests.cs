using MessageBoard;
using SeasonalContent;
using Zorvik.Achievements;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;
using static GameManager;
using MapInfo = Map.MapInfo;

namespace Zorvik.Tests.Game;

/// <summary>Purchases on the world map, and the number of tickets in its header.</summary>
public sealed class MapShoppingTests : ShoppingTest
{
    private static global::Map.Map Map => global::Map.Map.Current!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RefusedMapPurchaseNamesItsItemAndOwnedCarsAreNotSold(bool hasCar)
    {
        OpenMenu(tickets: 300, points: 0, new(2027, 1, 10));
        TeamPlan team = SeriesTeams.Find(2);
        if (hasCar)
            Change($$"""'$.inventory.Vehicle', json('[{ "{{SeriesIds.SoldCars + team.Id}}": 1 }]')""");
        UnlockWholeMap();
        AchievementManager achievements = AchievementManager.Instance;
        Achievement duels = achievements.GetAchievements().Find(static each => each.CommonId == "DUELS_3")!;
        achievements.GetAgent(duels)!.ThrowProgressChangedEvent(3);
        StepFrames(200);
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Await(static () => Map.CameraTravelManager is { } travel && !travel.IsTravelling() && Map.CanClickOnMapInfo(), "the camera");

        CarEventAgent contest = Map.CarEvents!.CarEventUI!.Agent;
        Assert.Equal(!hasCar, contest.TryPurchaseVehicle(contest.CarEventProfile!.Vehicles[0].UniqueID));
        if (!hasCar)
            Assert.Equal(team.Car, Refuse());
        MapInfo today = Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.DailyEvent)!;
        FlashEventTools.Reroll((DailyEvent)today.UsedEvent!, confirmCallBack: null, availableEventsCallback: null);
        Assert.Equal("New events for today", Refuse());

        UIHeaderMenu header = Map.HeaderMenu!;
        header.OnAchievementsButtonPressed();
        Await(static () => Scenes.FindComponent<UIAchievementMenu>() is not null, "the achievements");
        StepFrames(60);
        UIAchievementMenu menu = Scenes.FindComponent<UIAchievementMenu>()!;
        var first = menu.GridLayout.GetActiveChildById(0)!.GetComponent<AchievementItem>()!;
        first._rewardButton.Clicked.Invoke();
        Await(static () => Money.Tickets > 300, "the reward");
        StepFrames(240);
        Assert.Equal(Money.Tickets, header.PlayerGold!.TargetValue);
    }

    /// <summary>Declines the purchase and returns what was for sale.</summary>
    private static string Refuse()
    {
        const string question = "PURCHASE_PREMIUMPAYMENT";
        Await(IsAsked, question);
        string thing = Scenes.FindComponent<UIMessageBoard>()!.LocTextTitle!.GetComponent<Label>()!.Text;
        AnswerDialog(question, DialogButtonResult.Cancel);
        StepFrames(30);
        return thing;

        static bool IsAsked() =>
            ConfirmDialogManager.Instance.TopMessage?.DialogUID == question
            && Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true };
    }
}
