/*
 * Sends the requests by which a player earns, buys or claims something, and checks both the answer
 * and what the player owns afterwards. The small rule set in the constructor fixes prices and
 * rewards, so balances can be worked out by hand. Tests prepare the stored player with Change and
 * move Time.Now to let waiting periods pass. Many requests are sent twice: the repeat must either
 * be refused or succeed without paying again. GSUpdatePlayerProfileRequest then downloads the
 * player, so the balances compared are those of the services.
 */
using System.Text.Json.Nodes;
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

/// <summary>Tests experience, missions, purchases and gifts, and that nothing is paid twice.</summary>
public sealed class ProgressServiceTests()
    : SignedInTest(
        new GameRules
        {
            CarModels = { [5] = 50 },
            MinLapMS = { [1] = 70_000, [2] = 60_000 },
            Experience = LeagueRecords.BuildExperienceRules(),
            Research = ResearchRecords.BuildRules(),
            Duels = DuelRecords.Build(),
            Identity = new IdentityRules { MaxNicknameLength = 16, ForbiddenParts = ["NOOB"] },
            Rewards = RewardRecords.Build() with
            {
                OfficialHelmets = [8],
                Missions = new()
                {
                    [3] = new MissionRules(IsOneTime: true, _reward),
                    [4] = new MissionRules(IsOneTime: false, _reward),
                    [5] = new MissionRules(IsOneTime: true, new RewardPack { Experience = 330 }),
                    [6] = new MissionRules(IsOneTime: true, new RewardPack { PartsByRarity = [0, 0, 1] }),
                    [7] = new MissionRules(IsOneTime: false, _reward, Duels: 2),
                },
                ESportMissions = [new("first", IsSkippable: false, _reward), new("second", IsSkippable: true, _reward)],
                Goods = new()
                {
                    ["hat"] = new GoodsRules
                    {
                        Category = "KivoSticker",
                        Prices = [new(Payment.Tickets, 10f)],
                        MaxOwned = 1,
                    },
                    // A purchase of this product gives one and a half times its content.
                    ["points"] = new GoodsRules
                    {
                        Prices = [new(Payment.Tickets, 10f)],
                        Content = new RewardPack { ResourcePoints = 100 },
                        Modifier = new PriceModifier
                        {
                            Rewards = new PriceCurve(
                                1f,
                                1f,
                                1f,
                                1f,
                                1f,
                                InputMin: 0f,
                                InputMax: 1f,
                                OutputMin: 1f,
                                OutputMax: 1.5f,
                                Modulo: 1f
                            ),
                        },
                    },
                },
            },
        }
    )
{
    // Static, because the constructor passes it to the base class before instance fields could be
    // used. Missions 3, 4 and 7 and both e-sport missions pay it.
    private static readonly RewardPack _reward = new() { KivoTickets = 5, Parts = 1 };

    [Fact]
    public void SingleRacesGiveExperienceAndRaiseThePlayersLevel()
    {
        List<string> heard = [];
        GSMessageHelper.Instance.CurrencyBalanceChangedEvent += (currency, delta, balance) => heard.Add($"{currency} {delta} {balance}");
        // The text holds the level, the RndPointsGained and the amount listed for resource points,
        // so "level 1 5 125" means level 1 with 5 and 125.
        GSMessageHelper.Instance.LevelChangedEvent += (level, gained, currencies, _) =>
            heard.Add($"level {level} {gained.RndPointsGained} {currencies[Consumable.ResourcePoint]}");
        // After a lost connection, the game reports all finished races at once. The player can have driven only three races in this time, so the
        // services ignore the other reports.
        Time.Now += TimeSpan.FromMinutes(3.5);
        // The services accept all six reports, so the game has no reason to send them again, but
        // only three pay: 3 times 20 is 60 XP.
        for (int i = 0; i < 6; i++)
            Assert.True(SendRequest(new GSSingleRaceEndedRequest(null)));
        // The messages arrive apart from the answers to the requests. Four are expected: three for
        // XP and one for the new level.
        StepUntil(() => heard.Count >= 4);
        Assert.Equal(["XP 20 20", "XP 20 40", "XP 20 60", "level 1 5 125"], heard);
        // One more minute leaves time for one more race, which brings 60 to 80. The three ignored
        // reports aren't paid later.
        Time.Now += TimeSpan.FromMinutes(1);
        Assert.True(SendRequest(new GSSingleRaceEndedRequest(null)));
        StepUntil(() => heard.Count >= 5);
        Assert.Equal("XP 20 80", heard[^1]);
    }

    [Fact]
    public void EachReachedLevelIsRewardedOnce()
    {
        List<RewardList> rewards = [];
        GSMessageHelper.Instance.LevelChangedEvent += (_, _, _, lists) => rewards.AddRange(lists);
        // Mission 5 gives 330 experience at once, enough to pass three levels in a single step.
        // None of them may be skipped.
        Player.MissionsProfile.CollectedMissionUID = 5;
        GSUpdateMissionsProfileRequest Collect() => new(Player.MissionsProfile, "", null);
        Assert.True(SendRequest(Collect()));
        // The mission can be collected only once, so the repeat is refused and the levels aren't
        // rewarded again.
        Assert.False(SendRequest(Collect()));
        StepUntil(() => rewards.Count > 0);
        // There is one list for each level, in rising order, rather than one for the last level
        // reached.
        Assert.Equal([1, 2, 3], rewards.Select(static list => Assert.IsType<RewardListLevelUp>(list).NewLevel));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        // The first reward in each list is its resource points. Their sum must be the whole
        // balance, so nothing was paid twice or left out.
        Assert.Equal(rewards.Sum(static list => list[0].Value), Player.WalletProfile.ResourcePoints);
        // The items name parts by their ID, and a part owned twice has to appear twice: a count of
        // 2 for part 12 gives "12", "12". Both sides are sorted because the order of parts has no
        // meaning.
        Assert.Equal(
            rewards[2].Items.Order(),
            Player
                .RndProfile.GenerateOwnedPartsList()
                .SelectMany(static part => Enumerable.Repeat($"{part.PartDescUID}", part.PartCount))
                .Order()
        );
    }

    /// <summary>The services refuse a reward until they have received the last duel. Then the same request succeeds.</summary>
    [Fact]
    public void RefusedMissionRewardCanBeRequestedAgain()
    {
        // Mission 7 requires two duels, and the stored player has none yet.
        Assert.False(Collect());
        Change(static player => player[Keys.Player.MissionsProfile.Value]![Keys.Missions.PersistentMissionFinishedRaces.Value] = 2);
        // Both calls name the same run. The second succeeds as a repeat of the first but pays
        // nothing, so the balance below is 5 tickets and not 10.
        Assert.True(Collect() && Collect());
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(5f, Player.WalletProfile.KivoTickets);

        bool Collect()
        {
            Player.MissionsProfile.CollectedMissionUID = 7;
            return SendRequest(new GSUpdateMissionsProfileRequest(Player.MissionsProfile, "", null, "run"));
        }
    }

    [Fact]
    public void SubscribersChooseBetweenTwoEpicParts()
    {
        List<string> items = [];
        // Mission 6 gives one part of the third rarity and nothing else, so the message has a
        // single item.
        Player.MissionsProfile.CollectedMissionUID = 6;
        // An end date of -1 counts as a running subscription.
        Change(static player => player["vipSubscriptionEndDate"] = -1);
        Assert.True(
            SendRequest(new GSUpdateMissionsProfileRequest(Player.MissionsProfile, "", (_, lists) => items.AddRange(lists![0].Items)))
        );
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        // The part isn't handed over yet. The player gets a choice of two different parts, the
        // message names the first, and the list of owned parts stays empty until the choice is
        // made.
        int[] offered = Assert.Single(Player.RndProfile.VIPPartsChoices).PerformanceParstsDescsUIDs;
        Assert.Equal(2, offered.Distinct().Count());
        Assert.Equal($"{offered[0]}", Assert.Single(items));
        Assert.Empty(Player.RndProfile.GenerateOwnedPartsList());
    }

    [Fact]
    public void PlayerCanBuyAnItemOnceAndPaysItsPrice()
    {
        // The player has no tickets yet, and the hat costs 10.
        Assert.Equal("refused", Buy("hat"));
        // 35 tickets pay for the hat and the points at 10 each, which leaves the 15 checked below.
        // The refused and failed purchases must cost nothing.
        Change(static player => player["wallet"]!["kivoTickets"] = 35);
        Assert.Equal("bought", Buy("hat"));
        // 25 tickets are left, so it isn't the price that prevents this purchase but MaxOwned,
        // which is 1.
        Assert.Equal("refused", Buy("hat"));
        // The content is 100 points and the modifier's highest output is 1.5, which makes 150.
        Assert.Equal("bought ResourcePoint 150", Buy("points"));
        Assert.Equal("failed", Buy("nonsense"));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(15f, Player.WalletProfile.KivoTickets);
        Assert.Equal(150f, Player.WalletProfile.ResourcePoints);
        Assert.True(Player.KivoInventoryProfile.IsItemOwned("hat", PurchaseType.KivoSticker));

        // Tells three outcomes apart: "refused" if the services rejected the request, "failed" if
        // the callback reported no success, and otherwise "bought" with the rewards. The hat has
        // no content, so its result is the bare word.
        string Buy(string id)
        {
            string result = "";
            var request = new GSPurchaseVirtualGoodRequest(
                Player,
                new QuorPurchaseContext(new BundleDescription { _uniqueID = id }),
                (success, _, rewards) =>
                    result = success
                        ? string.Join(
                            ' ',
                            [
                                "bought",
                                .. rewards!.SelectMany(static list => list.Rewards).Select(static each => $"{each.Type} {each.Value}"),
                            ]
                        )
                        : "failed"
            );
            SendRequest(request);
            // A rejection comes first, whatever the callback has written into the result.
            return request.IsRejected ? "refused" : result;
        }
    }

    [Fact]
    public void MissionAdAndNewsletterRewardsAreGivenOnce()
    {
        Assert.True(SendRequest(new GSRewardNewsletterSubscriptionRequest(null)));
        // The repeat succeeds, but the 20 tickets are paid once. With 2 for the first ad, that
        // makes the 22 checked below.
        Assert.True(SendRequest(new GSRewardNewsletterSubscriptionRequest(null)));
        Assert.True(SendRequest(new GSAdWatchedRequest(KivoAdType.MainMenu, Player, null)));
        // The main menu's ad must wait before it pays again. Three hours are enough.
        Assert.False(SendRequest(new GSAdWatchedRequest(KivoAdType.MainMenu, Player, null)));
        Assert.Equal(22f, Player.WalletProfile.KivoTickets);
        Time.Now += TimeSpan.FromHours(3);
        Assert.True(SendRequest(new GSAdWatchedRequest(KivoAdType.MainMenu, Player, null)));
        // The daily gift has its own waiting period, so the main menu's ad just before doesn't
        // block it. It adds no tickets to the total.
        Assert.True(SendRequest(new GSAdWatchedRequest(KivoAdType.DailyGift, Player, null)));
        Assert.False(SendRequest(new GSAdWatchedRequest(KivoAdType.DailyGift, Player, null)));

        // The player has completed this mission in a later version.
        Change(static player =>
        {
            JsonNode missions = player[Keys.Player.MissionsProfile.Value]!;
            // Mission 98 isn't in the rules of this test. It must stay in the completed list all
            // the same, so the final list is 98 and then 3.
            missions[Keys.Consumed.Value] = new JsonObject { ["98"] = 1 };
            missions[Keys.Missions.CompletedOneTimeMissions.Value] = new JsonArray(98);
        });
        Assert.True(Collect(3));
        Assert.False(Collect(3));
        Assert.True(Collect(4));
        // Mission 4 can be repeated, but not straight away. It pays again after the day that
        // passes further down.
        Assert.False(Collect(4));
        // A mission that the rules don't know is refused.
        Assert.False(Collect(99));
        // A list that is far longer than the game ever writes is refused.
        Player.MissionsProfile.CurrentMissionIds = [.. Enumerable.Range(0, 5_000)];
        // Mission 5 exists and hasn't been collected, so only the length of the list can be the
        // reason for the refusal.
        Assert.False(Collect(5));
        // The list is sent with each mission request, so the later ones would be refused as well
        // if it stayed this long.
        Player.MissionsProfile.CurrentMissionIds = [];
        Time.Now += TimeSpan.FromDays(1);
        Assert.True(Collect(4));
        Assert.Equal([98, 3], Player.MissionsProfile.CompletedOneTimeMissionsIds);

        // The first mission can't be skipped. Completing it pays 5 tickets and moves the player to
        // the second, which can be skipped for 10.
        Assert.False(SendRequest(new GSSkipESportMissionRequest(Player, null)));
        Assert.True(SendRequest(new GSUpdateESportMissionsProgressionRequest(Player, """{ "races": 2 }""", null)));
        Assert.True(SendRequest(new GSCompleteESportMissionRequest(Player, null)));
        Assert.Equal("second", Player.ESportProfile.CurrentMissionUID);
        Assert.True(SendRequest(new GSSkipESportMissionRequest(Player, null)));
        // Skipping the second mission ended the list, so there is nothing left to complete.
        Assert.False(SendRequest(new GSCompleteESportMissionRequest(Player, null)));
        // 20 for the newsletter, 4 for ads and 4 times 5 for missions, minus 10 for the skipped mission.
        Assert.Equal(34f, Player.WalletProfile.KivoTickets);

        bool Collect(int mission)
        {
            Player.MissionsProfile.CollectedMissionUID = mission;
            return SendRequest(new GSUpdateMissionsProfileRequest(Player.MissionsProfile, "", null));
        }
    }

    [Fact]
    public void HolidayGiftsOpenOnTheirDateAndRequireThePass()
    {
        const string day = "2020-12-24";
        // One hour before the gift's day begins in UTC. The step of one hour below lands exactly
        // on midnight, when the gift must already open.
        Time.Now = new DateTimeOffset(2020, 12, 23, 23, 0, 0, TimeSpan.Zero);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.False(SendRequest(new GSOpenChristmasPassDayRequest(day, Player, null)));
        Time.Now += TimeSpan.FromHours(1);
        Assert.True(SendRequest(new GSOpenChristmasPassDayRequest(day, Player, null)));
        Assert.False(SendRequest(new GSOpenChristmasPassDayRequest(day, Player, null)));
        // Opening a day needs no pass, but claiming its gift does. The request is refused until
        // the pass is in the inventory, and then succeeds once.
        Assert.False(SendRequest(new GSClaimChristmasPassGiftRequest(day, Player, null)));
        Change(static player => player["inventory"]!["Store"] = new JsonArray(new JsonObject { [RewardRecords.Build().HolidayPass] = 1 }));
        Assert.True(SendRequest(new GSClaimChristmasPassGiftRequest(day, Player, null)));
        Assert.False(SendRequest(new GSClaimChristmasPassGiftRequest(day, Player, null)));

        // The next holidays need another pass. After the clock is set back, the first pass is valid again.
        foreach ((string later, bool owns) in new[] { ("2021-12-24", false), ("2020-12-25", true), ("2021-12-25", false) })
        {
            Time.Now = DateTimeOffset.Parse($"{later}T12:00:00Z");
            // Downloads the player after the clock has moved, because whether the pass counts as
            // owned depends on the year.
            Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
            Assert.True(SendRequest(new GSOpenChristmasPassDayRequest(later, Player, null)));
            // These days haven't been claimed before, so only the pass decides. It belongs to
            // 2020: the claim fails in 2021, succeeds for another day of 2020 and fails again in
            // 2021.
            Assert.Equal(owns, SendRequest(new GSClaimChristmasPassGiftRequest(later, Player, null)));
            Assert.Equal(owns, Player.KivoInventoryProfile.IsItemOwned(RewardRecords.Build().HolidayPass, PurchaseType.Store));
        }

        // Earlier versions didn't store the year for which a pass is valid. The player must keep such a pass.
        Time.Now = new DateTimeOffset(2020, 12, 26, 12, 0, 0, TimeSpan.Zero);
        Change(static player =>
        {
            // Puts the pass back as a bare item. With both shop entries removed, nothing stored
            // says which year it belongs to. Removing an entry that isn't there does no harm.
            player["inventory"]!["Store"] = new JsonArray(new JsonObject { [RewardRecords.Build().HolidayPass] = 1 });
            foreach (string later in new[] { "holidays", "holidayPasses" })
                player["shopProfile"]!.AsObject().Remove(later);
        });
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.True(Player.KivoInventoryProfile.IsItemOwned(RewardRecords.Build().HolidayPass, PurchaseType.Store));
    }

    [Fact]
    public void SeasonPassGivesOneCarAndOneHelmet()
    {
        // The code -1 means that neither the car nor the helmet has been chosen yet.
        Change(static player =>
            player["seasonPassesData"] = JsonNode.Parse("""[{ "UID": "2026", "carShortCode": -1, "helmetShortCode": -1 }]""")
        );
        // The rules know only the car with short code 5, so 0 is refused and the choice stays
        // open.
        Assert.False(SendRequest(Claim("0", "")));
        Assert.True(SendRequest(Claim("5", "")));
        // The car has been chosen, and the pass gives no second one.
        Assert.False(SendRequest(Claim("5", "")));
        // Only helmet 8 is official. The refusal must not use up the choice, as the next claim
        // shows.
        Assert.False(SendRequest(Claim("", "9")));
        Assert.True(SendRequest(Claim("", "8")));
        var pass = Assert.IsType<Zorvik.Kivo.Shop.SeasonPassData>(Player.SeasonPassesData["2026"]);
        // The rules map short code 5 to model 50. The pass records the model, while the inventory
        // lists the car by its short code.
        Assert.Equal(50, pass.CarModelDescriptionUID);
        Assert.Equal(8, pass.HelmetUID);
        Assert.True(Player.KivoInventoryProfile.IsItemOwned("5", PurchaseType.Vehicle));

        // Each claim in this test names either a car or a helmet, so the two choices are checked
        // separately.
        GSClaimPassGiftRequest Claim(string car, string helmet) => new(Player, "2026", car, helmet, null);
    }

    /// <summary>
    /// Guests in another player's game have already finished the tutorials in their own game. The host gives them the tutorials' car parts and
    /// experience once.
    /// </summary>
    [Theory]
    [InlineData(9, 0, true)]
    [InlineData(9, 3, false)]
    [InlineData(8, 0, false)]
    public void GuestsOfAHostGetTheTutorialRewardsOnce(int league, int duels, bool isGuest)
    {
        // A player in league 9 without duels is taken for a guest. Three duels, or league 8, show
        // that the player has already played here, and then there is no reward.
        Change(player =>
        {
            player["ranking"]!["leagueTier"] = league;
            player["ranking"]!["matchsCount"] = duels;
        });
        // The tutorial request isn't given a player, so the profile has to be available through
        // the game's context.
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        DuelRules rules = DuelRecords.Build();
        // The same totals are expected after both rounds. If the second request paid again, the
        // parts and experience would double.
        for (int i = 0; i < 2; i++)
        {
            Assert.True(SendRequest(new GSUpdateTutorialProgressionRequest(endOnBoarding: true, null)));
            Assert.Equal(
                isGuest ? rules.OnBoardingBoxes.Sum(static box => box.Parts.Count) : 0,
                Player.RndProfile.GenerateOwnedPartsList().Sum(static part => part.PartCount)
            );
            // The experience equals that of taking part in three duels.
            Assert.Equal(isGuest ? 3 * rules.DuelParticipationXP : 0, Player.WalletProfile.XP);
        }
        // Removed at once rather than at the next frame, so that this game manager doesn't remain
        // for the next case.
        EngineObject.DestroyNow(game.SceneObject);
    }

    [Fact]
    public void PreferencesLeagueAndNicknameAreStored()
    {
        Assert.True(SendRequest(new GSUpdatePreferences(Player, analyticsDenied: true, null)));
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        // Ending the tutorials is the step that should leave the player in league 8, which is
        // checked after the download.
        Assert.True(SendRequest(new GSUpdateTutorialProgressionRequest(endOnBoarding: true, null)));
        EngineObject.DestroyNow(game.SceneObject);
        Assert.True(SendRequest(new GSChangeNicknameRequest(Player, "ADA", null)));
        // NOOB is on the rules' list of forbidden parts. The refusal must leave the name ADA in
        // place.
        Assert.False(SendRequest(new GSChangeNicknameRequest(Player, "NOOB", null)));
        // Empties the local profile but keeps the login, so the values checked below can only have
        // come back from the services.
        Player.Clear(clearLogin: false);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.True(Player.AnalyticsDenied);
        Assert.Equal(8, Player.Ranking.LeagueTier);
        Assert.Equal("ADA", Player.Nickname);
        // Players who have fewer cups than their league requires get the missing ones.
        Assert.Equal((200, 200), (Player.Ranking.CupsPoints, Player.Ranking.MaxCupsPoints));
        Change(static player =>
        {
            player["ranking"]!["cupsPoints"] = 30;
            player["ranking"]!["maxCupsPoints"] = 250;
        });
        // The 30 cups are raised to the 200 that the league requires. The highest number ever
        // reached is already 250, so it must not be lowered to 200.
        Assert.Equal((200, 250), (Player.Ranking.CupsPoints, Player.Ranking.MaxCupsPoints));
    }
}
