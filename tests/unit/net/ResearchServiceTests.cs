using System.Net.Http;
using System.Text.Json.Nodes;
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

/// <summary>Tests the game's own research rules with the requests that its menus send.</summary>
public sealed class ResearchServiceTests()
    : SignedInTest(
        new GameRules
        {
            Tracks = [7],
            Experience = LeagueRecords.BuildExperienceRules(),
            Research = ResearchRecords.BuildRules(),
        }
    )
{
    private const int Rare = 1;

    private readonly ResearchRules _rules = ResearchRecords.BuildRules();

    [Fact]
    public void FinishedResearchTurnsABlueprintIntoParts()
    {
        int[]? found = null;
        ResearchSlot slot = Player.RndProfile.ResearchSlots[0];
        Assert.False(SendRequest(new GSStartResearchRequest(Player, slot.UniqueID, null)));
        Assert.True(SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Rare, [], null)));
        Assert.True(SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Epic, [], null)));
        Assert.Equal((ResearchSlotState.Waiting, PartRarity.Rare), (slot.State, slot.Rarity));

        // Only players in the beginners' league can skip the research time for free.
        Change(static player => player["ranking"]!["leagueTier"] = 7);
        Assert.True(SendRequest(new GSStartResearchRequest(Player, slot.UniqueID, null)));
        Assert.False(SendRequest(new GSStartResearchRequest(Player, Player.RndProfile.ResearchSlots[1].UniqueID, null)));
        Assert.False(SendRequest(Complete()));
        Change(static player => player["wallet"]!["kivoTickets"] = 20);
        Time.Now += TimeSpan.FromMinutes(1);
        int price = ResearchPrices.FastTrack(TimeSpan.FromMinutes(_rules.ResearchTimeInMinutes[Rare] - 1), _rules.FastTrackPricePerMinute);
        Assert.True(SendRequest(Complete()));
        Assert.Equal(20f - price, Player.WalletProfile.KivoTickets);
        Assert.Equal(3, found!.Length);
        Assert.Equal(ResearchSlotState.Empty, slot.State);
        Assert.Equal(3, Player.RndProfile.GenerateOwnedPartsList().Sum(static part => part.PartCount));

        GSCompleteResearchRequest Complete() => new(Player, slot.UniqueID, (_, _, _, parts) => found = parts);
    }

    /// <summary>The player has got the blueprint in a later version.</summary>
    [Fact]
    public void UnknownBlueprintContainsAPartOfTheBestKnownRarity()
    {
        int[]? found = null;
        int slot = Player.RndProfile.ResearchSlots[0].UniqueID;
        Assert.True(SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Rare, [], null)));
        Change(static player =>
        {
            player["ranking"]!["leagueTier"] = 0;
            player["wallet"]!["kivoTickets"] = 1000;
            JsonNode blueprint = player["rndProfile"]!["researchSlotsList"]![0]!;
            blueprint["rarity"] = 9;
            blueprint["leagueTier"] = 0;
        });
        Assert.True(SendRequest(new GSStartResearchRequest(Player, slot, null)));
        Assert.True(SendRequest(new GSCompleteResearchRequest(Player, slot, (_, _, _, parts) => found = parts)));
        Assert.Equal([(int)PartRarity.Legendary, 0, 0], found!.Select(part => _rules.Parts[part].Rarity));
    }

    /// <summary>A player gets the parts of a tutorial duel even if the rival was faster.</summary>
    [Fact]
    public void TutorialDuelGivesItsPartsEvenToTheLoser()
    {
        DuelRules duels = DuelRecords.Build();
        DuelBox box = duels.OnBoardingBoxes[1];
        var seat = new DuelSeat(2, Player.ServerUID, [])
        {
            Finish = DuelFinish.RaceComplete,
            OwnTimes = { Chrono = 5 },
            SubstituteTimes = { Chrono = 4 },
            Box = box,
        };
        new DuelService(Service, duels, Time, new Random(1)).SaveResults([seat], "");
        Assert.Equal(box.Rarity, seat.Rewards!.Rarity);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        int[]? found = null;
        int slot = Player.RndProfile.ResearchSlots[0].UniqueID;
        Assert.True(SendRequest(new GSStartResearchRequest(Player, slot, null)));
        Assert.True(SendRequest(new GSCompleteResearchRequest(Player, slot, (_, _, _, parts) => found = parts)));
        Assert.Equal(box.Parts, found);
        Assert.Equal(box.Parts.Distinct().Count(), Player.RndProfile.GenerateOwnedPartsList().Count);
    }

    [Fact]
    public void PartUpgradesCostPointsAndCopies()
    {
        int Copies(int level) => _rules.UpgradePartsCounts[level][Rare];
        Give(Rare, count: Copies(1) + Copies(1) + Copies(2) + 1);
        PerformancePart part = Assert.Single(Player.RndProfile.GenerateOwnedPartsList());
        // The first upgrade is free for beginners.
        Assert.True(SendRequest(Upgrade()));
        Change(static player =>
        {
            player["ranking"]!["leagueTier"] = 8;
            player["wallet"]!["xp"] = 0;
        });
        Change(player =>
        {
            var parts = new PlayerParts(player);
            parts.All[0].Level = 1;
            parts.Save(openSlots: 3);
        });
        Assert.False(SendRequest(Upgrade()));
        Assert.Equal(1, part.Level);
        Change(static player =>
        {
            player["wallet"]!["resourcePoints"] = 600;
            player["wallet"]!["kivoTickets"] = 2;
        });
        Assert.True(SendRequest(Upgrade()));
        Assert.True(SendRequest(Upgrade()));
        Assert.Equal(3, part.Level);
        Assert.Equal(1, part.PartCount);
        Assert.Equal(50f, Player.WalletProfile.ResourcePoints);
        Assert.Equal(40f, Player.WalletProfile.XP);
        Assert.False(SendRequest(Upgrade()));
        Assert.True(SendRequest(new GSRecyclePartRequest(Player, part.UniqueID, null)));
        Assert.False(SendRequest(new GSRecyclePartRequest(Player, part.UniqueID, null)));
        Assert.Equal(0, part.PartCount);
        Assert.Equal(160f, Player.WalletProfile.ResourcePoints);
        Assert.Equal(1f, Player.WalletProfile.KivoTickets);

        GSUpgradePartRequest Upgrade() => new(Player, part.UniqueID, null);
    }

    /// <summary>A later version may have stored more about parts and the decks of tracks.</summary>
    [Fact]
    public void PartsAndTrackDecksKeepValuesOfALaterVersion()
    {
        Give(Rare, count: 2);
        Assert.True(SendRequest(new GSSaveDeckForTrackRequest(0, 7, null)));
        Change(static player =>
        {
            player["wallet"]!["kivoTickets"] = 2;
            FindPart(player)["colour"] = 5;
            FindTrackDeck(player)["wings"] = 3;
        });
        Assert.True(SendRequest(new GSRecyclePartRequest(Player, Player.RndProfile.GenerateOwnedPartsList()[0].UniqueID, null)));
        Assert.True(SendRequest(new GSSaveDeckForTrackRequest(1, 7, null)));
        Change(static player =>
        {
            JsonNode part = FindPart(player);
            Assert.Equal((0, 5), ((int)part[Keys.RnD.PerformancePartCount.Value]!, (int?)part["colour"]));
            JsonNode deck = FindTrackDeck(player);
            Assert.Equal((1, 3), ((int)deck[Keys.RnD.Deck.Value]!, (int?)deck["wings"]));
        });

        static JsonNode FindPart(JsonObject player) =>
            PlayerParts.GetResearch(player)[Keys.RnD.Inventories.Value]![0]![0]![Keys.RnD.PerformanceSlotPart.Value]!;
        static JsonNode FindTrackDeck(JsonObject player) =>
            Assert.Single(PlayerParts.GetResearch(player)[Keys.RnD.TracksDecksDictionary.Value]!.AsArray())!;
    }

    [Fact]
    public void DecksAcceptPartsOnlyInUnlockedSlots()
    {
        Give(Rare, count: 1);
        RnDProfile research = Player.RndProfile;
        research.Deck[0].Part = research.Inventory[0].Part;
        research.Inventory[0].Part = null;
        Assert.True(SendRequest(new GSUpdateDecksRequest(Player, null)));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.NotNull(research.Deck[0].Part);
        Assert.Null(research.Inventory[0].Part);
        // The part is still in the inventories of the other decks.
        Assert.NotNull(research.Inventories[1][0].Part);
        Assert.True(SendRequest(new GSSaveDeckForTrackRequest(2, 7, null)));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(2, research.GetDeckForTrack(7));

        int last = research.Deck.Count - 1;
        Assert.True(research.Deck[last].IsLocked);
        research.Deck[last].Part = research.Deck[0].Part;
        research.Deck[0].Part = null;
        Assert.False(SendRequest(new GSUpdateDecksRequest(Player, null)));
    }

    /// <summary>The player moves a part while a request is running. The response must not move the part back.</summary>
    [Fact]
    public void PartsMovedDuringARequestStayInPlace()
    {
        var line = new SlowLine(WebTransfer.DefaultHandler);
        WebTransfer.DefaultHandler = line;
        Give(Rare, count: 1);
        RnDProfile research = Player.RndProfile;
        PerformancePart part = research.Inventory[0].Part!;
        Move(research.Inventory[0], research.Deck[1]);
        var request = new GSUpdateDecksRequest(Player, null);
        line.Hold();
        Backend.AddRequest(request);
        StepUntil(() => line.IsHolding);
        Move(research.Deck[1], research.Deck[0]);
        line.Release();
        StepUntil(() => request.IsOver);
        Assert.Equal(part.UniqueID, research.Deck[0].Part?.UniqueID);
        Assert.Null(research.Deck[1].Part);
        Give(rarity: 0, count: 1);
        Assert.Equal(part.UniqueID, research.Deck[0].Part?.UniqueID);
        Assert.Null(research.Deck[1].Part);
        Assert.Equal(2, research.GenerateOwnedPartsList().Count);
        Assert.DoesNotContain(research.Inventory, slot => slot.Part?.UniqueID == part.UniqueID);

        // Once the services have received the change, their data applies again.
        Assert.True(SendRequest(new GSUpdateDecksRequest(Player, null)));
        Change(static player =>
        {
            var parts = new PlayerParts(player);
            (parts.Decks[0][0], parts.Decks[0][2]) = (parts.Decks[0][2], parts.Decks[0][0]);
            parts.Save(openSlots: 3);
        });
        Assert.Null(research.Deck[0].Part);
        Assert.Equal(part.UniqueID, research.Deck[2].Part?.UniqueID);

        static void Move(PerformanceSlot from, PerformanceSlot to)
        {
            to.Part = from.Part;
            from.Part = null;
        }
    }

    private sealed class SlowLine(HttpMessageHandler network) : DelegatingHandler(network)
    {
        private volatile TaskCompletionSource? _wait;

        public bool IsHolding { get; private set; }

        public void Hold() => _wait = new TaskCompletionSource();

        public void Release()
        {
            TaskCompletionSource pending = _wait!;
            _wait = null;
            pending.SetResult();
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            if (_wait is not { } wait || request.RequestUri!.AbsolutePath != BackendProtocol.Path)
                return await base.SendAsync(request, cancel);
            HttpResponseMessage answer = await base.SendAsync(request, cancel);
            IsHolding = true;
            await wait.Task;
            return answer;
        }
    }

    [Fact]
    public void DeckSlotsStayUnlockedAfterARelegation()
    {
        Give(Rare, count: 1);
        Change(static player =>
        {
            player["ranking"]!["leagueTier"] = 7;
            player["ranking"]!["highestLeagueReached"] = 6;
        });
        RnDProfile research = Player.RndProfile;
        int last = _rules.DeckSlotsPerLeague[6] - 1;
        research.Deck[last].Part = research.Inventory[0].Part;
        research.Inventory[0].Part = null;
        for (int i = 0; i < 2; i++)
        {
            Assert.True(SendRequest(new GSUpdateDecksRequest(Player, null)));
            Assert.True(research.Deck[last] is { IsLocked: false, Part: not null });
        }
    }

    [Fact]
    public void DecksAboveThePointLimitAreEmptied()
    {
        var research = DataAsset.Create<KivoRnDCatalog>();
        research.SetDescription(ResearchRecords.Build().Description!);
        var levels = DataAsset.Create<KivoExperienceCatalog>();
        levels.SetDescription(LeagueRecords.BuildLevels().Description!);
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.AddRange([research, levels]);
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        int[] epic = [.. _rules.Parts.Where(static part => part.Value.Rarity == 2).Select(static part => part.Key).Take(2)];
        Change(player =>
        {
            var parts = new PlayerParts(player);
            foreach (int part in epic)
                parts.Add(part);
            // Together, the two parts in the first deck cost more than the player's level allows.
            parts.Decks[0][0] = 1;
            parts.Decks[0][1] = 2;
            parts.Decks[1][0] = 2;
            parts.Save(openSlots: 3);
        });
        RnDHelpers.CheckResearchPoints();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        RnDProfile profile = Player.RndProfile;
        Assert.Equal(["", "2", ""], profile.Decks.Select(Write));
        Assert.Equal(["1,2", "1", "1,2"], profile.Inventories.Select(Write));

        static string Write(List<PerformanceSlot> slots) =>
            string.Join(',', slots.Select(static slot => slot.Part?.UniqueID).OfType<int>());
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(-1, 4)]
    public void DroppedBlueprintsFillTheResearchSlots(long vipUntil, int places)
    {
        var player = new PlayerChange("ada", Players.CreateNew());
        player.Data["ranking"]!["leagueTier"] = 6;
        player.Data["vipSubscriptionEndDate"] = vipUntil;
        var blueprints = new Blueprints(_rules);
        List<int> dropped = [];
        List<int> expected = _rules.DropSequences[6];
        for (int i = 0; i < places; i++)
            dropped.Add(blueprints.Drop(player, Time.Now));
        Assert.Equal(Blueprints.NoRarity, blueprints.Drop(player, Time.Now));
        // A blueprint that found no slot isn't lost.
        Blueprints.Clear(Blueprints.SlotsOf(player.Data)[0]);
        dropped.Add(blueprints.Drop(player, Time.Now));
        Assert.Equal(expected.Take(places + 1), dropped);
    }

    [Fact]
    public void ShopOffersADifferentPartEachDay()
    {
        Change(static player => player["wallet"]!["kivoTickets"] = 1000);
        string first = Player.ShopProfile.FirstShopDailySlot!.ItemId;
        int bought = 0;
        while (SendRequest(new GSClaimDailyPartRequest(Player, 0, null)))
            bought++;
        Assert.InRange(bought, 1, 5);
        Assert.Equal(first, $"{Assert.Single(Player.RndProfile.GenerateOwnedPartsList()).PartDescUID}");
        Assert.Equal(bought, Player.ShopProfile.FirstShopDailySlot.Index);
        // The request was created for yesterday's part. The player must not buy today's part with it.
        Time.Now += TimeSpan.FromDays(1);
        var late = new GSClaimDailyPartRequest(Player, 0, null);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.False(SendRequest(late));
        Assert.NotEqual(first, Player.ShopProfile.FirstShopDailySlot!.ItemId);
        Assert.True(SendRequest(new GSClaimDailyPartRequest(Player, 0, null)));
    }

    /// <summary>The clock was years ahead for a while. Nothing waits until those years have passed.</summary>
    [Fact]
    public void ResearchAndShopContinueAfterTheClockIsCorrected()
    {
        DateTimeOffset now = Time.Now;
        Time.Now = now.AddYears(4);
        Change(static player => player["ranking"]!["leagueTier"] = 7);
        ResearchSlot slot = Player.RndProfile.ResearchSlots[0];
        Assert.True(SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Rare, [], null)));
        Assert.True(SendRequest(new GSStartResearchRequest(Player, slot.UniqueID, null)));
        Time.Now = now;
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Service.Change([Player.ServerUID], players =>
            Assert.InRange(
                (long)players[0].Data["shopProfile"]![Keys.DailyPack.NextUpdate.Value]!,
                now.ToUnixTimeMilliseconds(),
                now.AddDays(1).ToUnixTimeMilliseconds()
            )
        );
        Time.Now += TimeSpan.FromMinutes(_rules.ResearchTimeInMinutes[Rare]);
        // The services see at this request that the research is finished. The research stays finished after the clock is set back.
        Assert.True(SendRequest(new GSGetServerTimeRequest(null)));
        Time.Now = now;
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.True(slot.ComputeTimeLeft() < TimeSpan.Zero);
        Assert.True(SendRequest(new GSCompleteResearchRequest(Player, slot.UniqueID, null)));
    }

    [Fact]
    public void SubscribersGetADailyGiftAndAChoiceOfParts()
    {
        int part = ResearchRecords.BuildRules().Parts.Keys.First();
        Assert.False(SendRequest(new GSGetDailyGiftVIPRequest(Player, null)));
        Change(player =>
        {
            player["vipSubscriptionEndDate"] = -1;
            player["rndProfile"]!["vipPartsChoices"] = System.Text.Json.Nodes.JsonNode.Parse(
                $$"""[{ "UID": 1, "perfsPartsDescsUIDs": [{{part}}] }]"""
            );
        });
        Assert.True(SendRequest(new GSGetDailyGiftVIPRequest(Player, null)));
        Assert.False(SendRequest(new GSGetDailyGiftVIPRequest(Player, null)));
        Assert.False(SendRequest(new GSChoosePartRequest(Player, 1, part + 1, null)));
        Assert.True(SendRequest(new GSChoosePartRequest(Player, 1, part, null)));
        Assert.Empty(Player.RndProfile.VIPPartsChoices);
        Assert.Contains(Player.RndProfile.GenerateOwnedPartsList(), owned => owned.PartDescUID == part);
    }

    private void Give(int rarity, int count)
    {
        int part = ResearchRecords.BuildRules().Parts.First(each => each.Value.Rarity == rarity).Key;
        Change(player =>
        {
            var parts = new PlayerParts(player);
            for (int i = 0; i < count; i++)
                parts.Add(part);
            parts.Save(openSlots: 3);
        });
    }
}
