/*
 * Checks the parts, decks, slots and research of a player against the rules and records of the
 * game. The constructor registers the research and level catalogs beside the leagues. Describe
 * turns a string of rarity digits into backend JSON, and Play reads that JSON and makes the result
 * the current player of a new game. Research builds a single research slot in the same way, from
 * backend data.
 */
using System.Text.Json.Nodes;
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Profile;

/// <summary>A player with parts of the shipped game, as the services store them.</summary>
public sealed class ResearchPlayerTests : ProfileTest
{
    private readonly ResearchRules _rules = ResearchRecords.BuildRules();

    public ResearchPlayerTests()
    {
        var research = DataAsset.Create<KivoRnDCatalog>();
        research.SetDescription(ResearchRecords.Build().Description!);
        var levels = DataAsset.Create<KivoExperienceCatalog>();
        levels.SetDescription(LeagueRecords.BuildLevels().Description!);
        DatabaseManager.Instance.Catalogs.AddRange([research, levels]);
    }

    // Each digit of the deck is the rarity of a part. Parts of rarity 0 to 3 cost 2, 4, 7 and 10 points, and a new player has 10.
    [Theory]
    [InlineData("11", 0, -1, true)]
    [InlineData("11", 1, -1, false)]
    [InlineData("11", 1, 0, true)]
    [InlineData("11", 2, 0, false)]
    [InlineData("2", 3, 0, true)]
    [InlineData("", 3, -1, true)]
    public void PartFitsInTheDeckOnlyWithinTheResearchPoints(string deck, int coming, int leavingPlace, bool isAllowed)
    {
        KivoPlayerProfile player = Play(deck);
        // Takes the fourth part of the rarity, or wraps round when there are fewer, so that the
        // index stays in range.
        var part = new PerformancePart(Find(coming, at: 3 % Count(coming)), level: 1);
        PerformancePart? leaving = leavingPlace < 0 ? null : player.RndProfile.Deck[leavingPlace].Part;
        // The deck "11" uses 4 + 4 = 8 points. A regular part brings it to 10 and fits, a rare one
        // to 12 and does not. If a rare part leaves, another rare one gives 8, but an epic one 8 -
        // 4 + 7 = 11.
        Assert.Equal(isAllowed, RnDHelpers.FitsResearchPoints(part, leaving));
        // A part can replace itself, and with no leaving part both arguments are null, which fits
        // too.
        Assert.True(RnDHelpers.FitsResearchPoints(leaving, leaving));
    }

    [Fact]
    public void SlotsRaiseEventsWhenTheirPartChanges()
    {
        RnDProfile research = Play("01").RndProfile;
        List<string> events = [];
        research.SlotChangedEvent += slot => events.Add($"place {research.Deck.IndexOf(slot)}");
        PerformancePart.PartSnappedEvent += (state, part) => events.Add($"{state} {part.Rarity}");
        PerformancePart part = research.Deck[1].Part!;
        // Assigning the part that is already there raises nothing.
        research.Deck[1].Part = part;
        // Emptying reports the slot only. Whether the part was equipped or unequipped is reported
        // when it lands in its next slot, after that slot's own event. The -1 is what IndexOf
        // returns for an inventory slot.
        research.Deck[1].Part = null;
        research.FindEmptySlotInInventory().Part = part;
        research.Deck[2].Part = part;
        Assert.Equal(["place 1", "place -1", "Unequiped Rare", "place 2", "Equiped Rare"], events);
        Assert.True(research.IsDirty);
    }

    [Fact]
    public void PartStatsIncludeAllUpgrades()
    {
        var part = new PerformancePart(Find(rarity: 0), level: 3);
        RuntimePerformanceStats step = part.Description!.UpgradeStats[0];
        // At level 3 the part has three upgrade steps on top of its basic stats, as level 1
        // already includes the first. The first step can stand for the others because they are
        // equal for this part.
        RuntimePerformanceStats all = (RuntimePerformanceStats)part.Description.PerformanceStats + step + step + step;
        Assert.Equal(all, part.ComputeOverallStats(0));
        Assert.Equal(all + step, part.ComputeOverallStats(1));
        Assert.Equal(step, part.GetUpgradeStats());
        Assert.Equal(step, part.ComputeCurrentStatsImprovement(-5));
        // Rows are upgrade levels and columns are rarities, so this picks the copies that a
        // regular part needs at each level.
        int[] copies = [.. _rules.UpgradePartsCounts.Select(static each => each[0])];
        Assert.Equal(copies[3], part.GetRequiredPartCount());
        Assert.Equal(_rules.UpgradeResourcePointsCosts[3][0], RnDHelpers.GetUpgradePrice(part));
        // The part itself counts as one, plus the copies spent on the way from level 1 to 3.
        Assert.Equal(1 + copies[1] + copies[2], RnDHelpers.ComputeTotalPartsCount(part));
        Assert.False(part.IsUpgradable());

        // At the highest level for its rarity a part has no next step: the required count is -1
        // and the upgrade stats are empty.
        var best = new PerformancePart(Find(rarity: 3), RnDHelpers.GetMaxUpgradeLevel(PartRarity.Legendary));
        Assert.Equal(-1, best.GetRequiredPartCount());
        Assert.Equal(default, best.GetUpgradeStats());
        Assert.False(best.IsUpgradable());
        Assert.False(best.IsRecyclable());
    }

    [Fact]
    public void SlotsMissingInTheBackendDataAreEmptied()
    {
        JSONNode json = Describe("012");
        var research = new RnDProfile();
        Assert.True(research.SetFromJSON(json));
        // The second deck is empty, so its inventory holds all three parts. The slot object
        // survives the next read, which clears its part because the new data no longer fills that
        // slot.
        PerformanceSlot last = research.Inventories[1][2];
        Assert.NotNull(last.Part);
        Assert.True(research.SetFromJSON(Describe("01")));
        Assert.Null(last.Part);
        // Several inventories list the same two parts, but each part is counted once.
        Assert.Equal(2, research.GenerateOwnedPartsList().Count);

        // Data that the backend doesn't send stays unchanged.
        json["rndProfile"]!["vipPartsChoices"] = JSONNode.Parse($$"""[{ "UID": 1, "perfsPartsDescsUIDs": [{{Find(rarity: 1)}}] }]""");
        Assert.True(research.SetFromJSON(json));
        Assert.False(research.SetFromJSON(new JSONClass()));
        Assert.Single(research.VIPPartsChoices);
    }

    [Fact]
    public void SavedSlotsAndResearchAreReadBack()
    {
        var part = new PerformancePart(Find(rarity: 1), level: 2);
        var place = new PerformanceSlot(isLocked: true, part);
        var read = new PerformanceSlot();
        Assert.True(read.LoadFromJSON(place.SaveToJSON(null), null));
        Assert.Equal(place.ToJSONString().ToString(), read.ToJSONString().ToString());
        // A stored level below 1 is read as 1. A part that no longer exists leaves its slot empty.
        JSONNode saved = place.SaveToJSON(null);
        saved["_part"]!["_level"] = 0;
        Assert.True(read.LoadFromJSON(saved, null));
        Assert.Equal(1, read.Part!.Level);
        saved["_part"]!["_partDescUID"] = 5;
        Assert.True(read.LoadFromJSON(saved, null));
        Assert.Null(read.Part);

        ResearchSlot slot = Research(PartRarity.Rare, ResearchSlotState.Researching, minutesAgo: 1);
        ResearchSlot other = new();
        Assert.True(other.LoadFromJSON(slot.SaveToJSON(null), null));
        Assert.Equal(slot.UniqueID, other.UniqueID);
        Assert.Equal(PartRarity.Rare, other.Rarity);
        Assert.Equal(slot.State, other.State);
        Assert.Equal(slot.ResearchDuration, other.ResearchDuration);
        Assert.Equal(slot.StartTime, other.StartTime, TimeSpan.FromMilliseconds(1));
    }

    /// <summary>Tests the value of the player's parts, the slots that a league unlocks, and the panel of a part category.</summary>
    [Fact]
    public void PartValueSlotUnlocksAndCategoryPanelMatchTheDeck()
    {
        RnDProfile research = Play("01").RndProfile;
        // The value of a regular part is 10, and that of a rare one 30.
        Assert.Equal(10 + 30, RnDHelpers.ComputeV1PartsValue(research));
        Assert.Equal(0, RnDHelpers.ComputeV1UpgradesValue(research));
        int open = research.Deck.Count(static slot => !slot.IsLocked);
        int unlockedCount = 0;
        foreach (PerformanceSlot slot in research.Deck)
            slot.SlotUnlockedEvent += () => unlockedCount++;
        RnDHelpers.UnlockSlots(research, newLeagueTier: 6);
        Assert.Equal(_rules.DeckSlotsPerLeague[6], research.Deck.Count(static slot => !slot.IsLocked));
        // The event comes only from slots that were locked before, so the count is the difference
        // between the two numbers.
        Assert.Equal(_rules.DeckSlotsPerLeague[6] - open, unlockedCount);
        Assert.Equal(9, RnDHelpers.GetUnlockLeagueTier(2));
        Assert.Equal(8, RnDHelpers.GetUnlockLeagueTier(3));
        Assert.Equal(-1, RnDHelpers.GetUnlockLeagueTier(10));

        var panel = new SceneObject("panel").AddComponent<RnDCategoryPanel>();
        // The fields must be filled before Init, which writes into the labels.
        panel._category = PartCategory.Aero;
        panel._palette = DataAsset.Create<RnDColorPalette>();
        panel._newStuff = new SceneObject("new");
        panel._bonusText = AddText();
        panel._progressionText = AddText();
        panel._newStuffCounterText = AddText();
        panel.Init(research);
        int index = research.Deck.Sum(static slot => slot.Part?.CurrentStats.VehiclePI ?? 0);
        Assert.Equal($"+{index}", panel._bonusText.Text);
        Assert.Equal("2", panel._newStuffCounterText.Text);
        Assert.Equal("(1/1)", panel._progressionText.Text);

        static Label AddText() => new SceneObject("text").AddComponent<Label>();
    }

    // Finishing research early costs 0.1 tickets per remaining minute, rounded up. The last five seconds are free.
    [Theory]
    [InlineData(ResearchSlotState.Researching, 20.5, 3)]
    [InlineData(ResearchSlotState.Researching, 0.2, 1)]
    [InlineData(ResearchSlotState.Researching, 0.02, 0)]
    [InlineData(ResearchSlotState.Finished, -5, -1)]
    [InlineData(ResearchSlotState.Waiting, 20, -1)]
    public void ResearchFastTrackCostsTicketsPerMinute(ResearchSlotState state, double minutesLeft, int price) =>
        Assert.Equal(
            price,
            RnDHelpers.ComputeFastTrackCost(
                Research(PartRarity.Legendary, state, _rules.ResearchTimeInMinutes[(int)PartRarity.Legendary] - minutesLeft)
            )
        );

    /// <summary>
    /// Index 1 is for a clear lead of power, 2 for one of aero, and 0 for decks without a clear
    /// lead: 500 against 300 gives 1, but 500 against 450 gives 0.
    /// </summary>
    [Theory]
    [InlineData(500, 300, 0, 1)]
    [InlineData(500, 450, 0, 0)]
    [InlineData(300, 500, 0, 2)]
    [InlineData(0, 0, 0, 0)]
    [InlineData(-100, 50, 0, 2)]
    public void DeckCategoryFollowsTheStrongestStat(int power, int aero, int brakes, int expected)
    {
        // The repeated call checks that the categories are not added twice.
        RnDHelpers.InitDeckCategoriesData();
        RnDHelpers.InitDeckCategoriesData();
        Assert.Equal(3, RnDHelpers.DeckCategories.Count);
        Assert.Equal(expected, RnDHelpers.ComputeDeckCategoryIndex(new RuntimePerformanceStats(power, aero, 0, brakes, 0, 0)));
    }

    /// <summary>A player returns from a later version, where they got a better blueprint and another type of pass.</summary>
    [Fact]
    public void PlayerOfALaterVersionIsRead()
    {
        JSONNode json = Describe("0");
        // A rarity above the highest is read as Legendary, while a pass of an unknown type is
        // skipped with an error and the next one is still read.
        json["rndProfile"]!["researchSlotsList"].AsArray[0]!["rarity"] = 9;
        json["seasonPassesData"] = JSONNode.Parse(
            """[{ "UID": "later", "type": "Later" }, { "UID": "x", "type": "CarOwners", "helmetShortCode": 3 }]"""
        );
        KivoPlayerProfile player = Read(json);
        Assert.Equal(PartRarity.Legendary, player.RndProfile.FindResearchSlot(1)!.Rarity);
        Assert.Equal("x", Assert.Single(player.SeasonPassesData).Key);
        ExpectError("season pass");
    }

    /// <summary>
    /// Builds a slot whose research started minutesAgo minutes before now. The fast track test
    /// passes the whole duration minus the minutes left: 20.5 minutes cost 2.05 tickets, rounded up
    /// to 3, while 0.02 minutes are 1.2 seconds and free.
    /// </summary>
    private static ResearchSlot Research(PartRarity rarity, ResearchSlotState state, double minutesAgo)
    {
        var slot = new ResearchSlot();
        Assert.True(
            slot.SetFromJSON(
                new JSONClass
                {
                    ["UID"] = 4,
                    ["rarity"] = (int)rarity,
                    ["researchState"] = (int)state,
                    ["leagueTier"] = 8,
                    ["researchStartTime"] = (long)GSExtensions.MillisecondsSinceBaseTime(DateTime.UtcNow.AddMinutes(-minutesAgo)),
                }
            )
        );
        return slot;
    }

    private int Count(int rarity) => _rules.Parts.Values.Count(part => part.Rarity == rarity);

    /// <summary>
    /// Returns the UID of the part at this place among those of the rarity, in the order of the
    /// rules, and throws if there are too few.
    /// </summary>
    private int Find(int rarity, int at = 0) => _rules.Parts.Where(part => part.Value.Rarity == rarity).ElementAt(at).Key;

    /// <param name="deck">
    /// One digit for the rarity of each part in the first deck. The other decks are empty, so their inventories contain these parts.
    /// </param>
    private JSONNode Describe(string deck)
    {
        JsonObject player = Players.CreateNew();
        var parts = new PlayerParts(player);
        for (int i = 0; i < deck.Length; i++)
        {
            // The place in the deck is also the index within the rarity, so repeated digits get
            // different parts: "11" takes the first and the second rare part.
            parts.Add(Find(deck[i] - '0', at: i));
            parts.Decks[0][i] = parts.All[i].UID;
        }
        // Save has to run before rndProfile is copied below, so that the copy contains the parts.
        parts.Save(ResearchRules.FirstDeckSlots);
        JSONNode json = Describe();
        json["rndProfile"] = JSONNode.Parse(player["rndProfile"]!.ToJsonString());
        return json;
    }

    private KivoPlayerProfile Play(string deck)
    {
        KivoPlayerProfile player = Read(Describe(deck));
        // Helpers that take no player, such as FitsResearchPoints, use the one in this game
        // context, so it has to be set before a test calls them.
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        return player;
    }
}
