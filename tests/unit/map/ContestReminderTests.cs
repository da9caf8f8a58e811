using Database;
using Purchase;
using Zorvik.Assets.WorldMap;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.Localization;
using Zorvik.Notifications;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Profile;

namespace Zorvik.Tests.WorldMap;

/// <summary>Notifications about the map's contests while the game is closed.</summary>
public sealed class ContestReminderTests : ProfileTest
{
    private readonly QuorPlayerProfile _career = new() { _State = Zorvik.Network.SigninState.Signed };
    private readonly MapElementCatalog _map = DataAsset.Create<MapElementCatalog>();

    public ContestReminderTests()
    {
        var texts = DataAsset.Create<LocalizationCatalog>();
        TestTexts.Add(texts, "eng", [.. ContestReminders.Texts.Select(static text => (text.Id, text.English))]);
        texts.IsCatalogLoaded = true;
        DatabaseManager.Instance.Catalogs.Add(texts);
        DatabaseManager.Instance.Catalogs.Add(_map);
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _career;
        PushManager pushes = new SceneObject("Pushes").AddComponent<PushManager>();
        pushes._settings = DataAsset.Create<PushSettings>();
        ContestReminders.AddTo(pushes._settings);
        StepFrames(2);
    }

    [Fact]
    public void NotificationsAnnounceContestStartsAndEnds()
    {
        DateTime day = ZorvikTime.UtcNow.Date.AddDays(2);
        DateTime now = ZorvikTime.UtcNow;
        QuorEventProfile first = Add(7, day.AddHours(14.1), isRegistered: false);
        Add(12, day.AddHours(14.5), isRegistered: true);
        Add(70, day.AddHours(14.9), isRegistered: false);
        Add(345, day.AddHours(15), isRegistered: false);
        // This contest begins too soon for a notification of its beginning.
        Add(8, now.AddMinutes(50), isRegistered: false);
        QuorEventProfile running = Add(5, now.AddDays(-1), isRegistered: true);
        running.EndDate = now.AddHours(30);
        var holder = new SceneObject("Map");
        holder.SetActive(false);
        var map = holder.AddComponent<global::Map.Map>();

        string[] beginnings =
        [
            "NewChampionshipUnregistered 345: Cup 345 starts soon. Sign up now!",
            "NewChampionshipsUnregistered 770: 2 championships start soon. Sign up now!",
        ];
        map.ManageChampionshipPushes();
        map.ManageChampionshipPushes();
        Assert.Equal(beginnings, List());

        EventHelpers.HandleRegisterPushes((EventPvP)_map.FindMapElementEvent(5)!);
        Assert.Equal(
            ["End 5: Cup 5 is almost over. Beat your best time now!", "EndSoon 5: Cup 5 ends in 24 hours.", .. beginnings],
            List()
        );
        Assert.Equal(
            [6, 28],
            NotificationManager
                .GetScheduledLocalNotifications()
                .Where(static each => each.UserInfo.Keys.Single().StartsWith("End", StringComparison.Ordinal))
                .Select(static each => (int)Math.Round((each.UTCFireDate - DateTime.UtcNow).TotalHours))
                .Order()
        );

        // The contest ends soon and the player is already in the game, so the notifications of its end are cancelled.
        running.EndDate = now.AddHours(1);
        map.ManageChampionshipPushes();
        Assert.Equal(beginnings, List());

        // After joining contest 7, the player is no longer asked to join it.
        first.IsRegistered = true;
        EventHelpers.HandleRegisterPushes((EventPvP)_map.FindMapElementEvent(7)!);
        map.ManageChampionshipPushes();
        Assert.Equal(
            [
                beginnings[0],
                "NewChampionshipUnregistered 70: Cup 70 starts soon. Sign up now!",
                "NewChampionshipsRegistered 712: 2 of your championships start soon.",
            ],
            List().Where(static each => each.StartsWith("New", StringComparison.Ordinal))
        );
    }

    /// <summary>The player is only registered if their profile contains the purchase, which names their group in the contest.</summary>
    [Fact]
    public void PlayerIsRegisteredForAContestAfterPayingForIt()
    {
        QuorEventProfile contest = Add(5, ZorvikTime.UtcNow.AddDays(-1), isRegistered: false);
        var shown = (EventPvP)_map.FindMapElementEvent(5)!;
        EventHelpers.OnPurchaseEventPvP(shown, success: true, null, showRegisterDialog: false, loadEventBoard: false);
        ExpectError("can't retrieve the instance id in contexts");
        Assert.False(contest.IsRegistered);
        _career.PurchasedContexts.Add(
            new QuorPurchasedContextProfile
            {
                Item = "5",
                Context = "5",
                ContextValue = "group 3",
            }
        );
        EventHelpers.OnPurchaseEventPvP(shown, success: true, null, showRegisterDialog: false, loadEventBoard: false);
        Assert.Equal((true, "group 3"), (contest.IsRegistered, contest.Instance));
    }

    private static string[] List() =>
        [
            .. NotificationManager
                .GetScheduledLocalNotifications()
                .Select(static each => $"{each.UserInfo.Keys.Single()} {each.UserInfo.Values.Single()}: {each.AlertBody}")
                .Order(StringComparer.Ordinal),
        ];

    private QuorEventProfile Add(int id, DateTime start, bool isRegistered)
    {
        _map.AddElement(new EventPvP { _uniqueID = id, Name = $"Cup {id}" });
        var profile = new QuorEventProfile(id, start, start.AddDays(3)) { IsRegistered = isRegistered };
        _career.MapProfile.GetOrCreateDistrict(1)._AddEvent(profile);
        return profile;
    }
}
