/*
 * Checks how a player profile is read from backend data, changed, cleared, sent and saved. Apart
 * from the e-sport test, the tests start from the description that ProfileTest builds, alter a few
 * values and pass it to SetFromJSON, directly or through Read. They then compare properties,
 * events collected in a list and the JSON that the profile writes. A refused read is checked by
 * its false result and by the values that must survive it.
 */
using Database;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.ESport;
using Zorvik.Kivo.Shop;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Profile;

public sealed class PlayerProfileTests : ProfileTest
{
    [Fact]
    public void ProfileUpdateIsRaisedOnceWithAllValues()
    {
        JSONNode json = Describe();
        // The value holds a literal backslash sequence, not the letter itself, so the expected
        // "İDA" shows that the profile decodes such escapes.
        json["shortName"] = "\\u0130DA";
        json["number"] = 7;
        json["vipSubscriptionEndDate"] = -1;
        // The second "2020" is dropped with an error and the first one stays, so the car is 29031
        // and not 5. An entry without a type becomes a SeasonPassData, and "CarOwners" a
        // SpecialEventPassData.
        json["seasonPassesData"] = JSONNode.Parse(
            """
            [ { "UID": "2020", "carShortCode": 29031, "helmetShortCode": -1 }, { "UID": "2020", "carShortCode": 5, "helmetShortCode": 5 },
              { "UID": "x", "type": "CarOwners", "helmetShortCode": 3 } ]
            """
        );
        var player = new KivoPlayerProfile();
        List<string> events = [];
        player.PlayerProfileUpdatedEvent += profile => events.Add($"{profile.ShortName} {profile.Number}");
        player.NumberChanged += _ => events.Add("number");
        Assert.True(player.SetFromJSON(json));
        // The single entry shows that the update event comes after both values are set, and that
        // reading does not raise NumberChanged for the 7.
        Assert.Equal(["İDA 7"], events);
        ExpectError("2020 more than once");
        Assert.Equal(29031, ((SeasonPassData)player.SeasonPassesData["2020"]).CarModelDescriptionUID);
        Assert.Equal(3, ((SpecialEventPassData)player.SeasonPassesData["x"]).HelmetUID);
        Assert.Equal(
            [
                """{"UID":"2020","carShortCode":29031,"helmetShortCode":-1}""",
                """{"UID":"x","type":"CarOwners","description":"","helmetShortCode":3}""",
            ],
            player.SeasonPassesData.Values.Select(static pass => $"{pass.ToJSONString(ignoreDirty: true)}")
        );
        // An end date of -1 is read as the largest DateTime, so the subscription has no end.
        Assert.Equal(DateTime.MaxValue, player.VipSubscriptionEndDateUTC);
        // Without the time from a server, no player counts as a VIP.
        Assert.False(player.IsVIP);
        Assert.DoesNotContain("secret", player.ToString());

        // Clearing is partial: with clearLogin false the login stays, the nickname, number and
        // helmet go back to defaults, and the season passes are kept.
        player.Clear(clearLogin: false);
        Assert.Equal("secret", player.AuthLogin);
        Assert.Equal("", player.Nickname);
        Assert.Equal(-1, player.Number);
        Assert.Equal(25640, player.Helmet);
        Assert.Equal(2, player.SeasonPassesData.Count);
    }

    [Theory]
    [InlineData("AnalyticsProperties", null)]
    [InlineData("inventory", null)]
    [InlineData("vehicle", "retrieve player car JSON")]
    [InlineData("stats", "No stats field")]
    [InlineData("ranking", "retrieve player ranking JSON")]
    [InlineData("eSportProfile", "e-sport profile JSON")]
    [InlineData("adsProfile", "parsing ads data")]
    [InlineData("wallet", "player currencies JSON")]
    [InlineData("seasonPassesData", null)]
    public void ProfileWithAMissingSectionIsRefused(string missing, string? error)
    {
        // A complete player is read first, so that the refused one with the UID "other" has
        // something to overwrite. Afterwards the UID must still be that of the first player.
        KivoPlayerProfile player = Read(Describe());
        player.PlayerProfileUpdatedEvent += static _ => Assert.Fail("A refused player was applied");
        JSONNode json = Describe();
        json["UID"] = "other";
        json[missing] = null;
        Assert.False(player.SetFromJSON(json));
        Assert.Equal((Id, 9), (player.ServerUID, player.Ranking.LeagueTier));
        if (error is not null)
            ExpectError(error);
        if (missing == "adsProfile")
            ExpectError("ads profile JSON");
    }

    [Fact]
    public void OnlyChangedProfileValuesAreSent()
    {
        KivoPlayerProfile player = Read(Describe());
        player._ResetDirtyFlags();
        List<string> changes = [];
        player.NicknameChangedEvent += changes.Add;
        player.FlagCountryCodeChanged += changes.Add;
        // "Ada" is already the nickname from Describe, so this assignment raises no event.
        // SubstituteNickname makes the profile dirty but is not written to the JSON, hence "{}".
        player.Nickname = "Ada";
        player.SubstituteNickname = "Guest 5";
        Assert.True(player.IsProfileDirty());
        Assert.Equal("{}", $"{player.ToJSONString(ignoreDirty: false)}");
        player.Nickname = "Ad\\u0130";
        player.FlagCountryCode = "TR";
        Assert.Equal(["Adİ", "TR"], changes);
        Assert.Equal("""{"nickname":"Adİ","flagCountryCode":"TR"}""", $"{player.ToJSONString(ignoreDirty: false)}");
    }

    [Fact]
    public void SavedProfileContainsPendingRewardsButNoLogin()
    {
        KivoPlayerProfile player = Read(Describe());
        player.AddReward(new RewardListLevelUp { UniqueId = 5 });
        player.TargetingProfile.AddNewMessageReceived("hello");
        JSONNode saved = JSONNode.Parse($"{player.SaveToJSON(null)}")!;
        Assert.DoesNotContain("secret", $"{saved}");
        var other = new KivoPlayerProfile();
        // The false result does not mean that nothing was loaded: the reward and the message are
        // in the second profile all the same.
        Assert.False(other.LoadFromJSON(saved, null));
        Assert.Equal(5, Assert.Single(other.Rewards).UniqueId);
        Assert.Equal("hello", Assert.Single(other.TargetingProfile.MessagesReceived).MessageId);
    }

    [Fact]
    public void LeagueRewardsDependOnTheMaximumCupsPoints()
    {
        Leagues.SetConfiguration(new KivoLeagueConfiguration(1) { _leagueProgressionRewards = [new(0), new(500), new(1000), new(1500)] });
        JSONNode json = Describe();
        JSONNode ranking = json["ranking"]!;
        ranking["cupsPoints"] = 800;
        ranking["maxCupsPoints"] = 1200;
        // The repeated 1 counts once. The highest score of 1200 reaches the thresholds 0, 500 and
        // 1000, and one of these three rewards is consumed, which leaves 2. The current 800 would
        // reach only two thresholds.
        ranking["leagueProgressionRewardsConsumed"] = JSONNode.Parse("[1, 1]");
        // The second entry, which repeats the code "a", and the empty one are left out without
        // failing the whole read. Values that the first entry lacks become 0.
        ranking["pendingEliteSeasonRewards"] = JSONNode.Parse(
            """
            [ { "eliteSeasonPartitionCode": "a", "eliteLeagueTier": 3 }, { "eliteSeasonPartitionCode": "a", "eliteLeagueTier": 4 }, {} ]
            """
        );
        KivoPlayerRanking standing = Read(json).Ranking;
        ExpectError("Wrong pending elite rewards formatting");
        Assert.Equal(new KivoPlayerRanking.EliteSeasonResult(3, 0, 0), Assert.Single(standing.PendingEliteSeasonRewards).Value);
        Assert.Equal(2, standing.AvailableLeagueProgressionRewardsCount);

        List<int> changes = [];
        standing.CupsPointsChanged += changes.Add;
        standing.CupsPoints = 750;
        // Assigning the same score again raises no event and keeps the last difference at 750 -
        // 800 = -50.
        standing.CupsPoints = 750;
        Assert.Equal(-50, standing.LatestDuelDeltaCupsPoints);
        Assert.Equal(1200, standing.MaxCupsPoints);
        Assert.Equal(2, standing.AvailableLeagueProgressionRewardsCount);
        standing.CupsPoints = 1500;
        Assert.Equal(1500, standing.MaxCupsPoints);
        Assert.Equal(3, standing.AvailableLeagueProgressionRewardsCount);
        Assert.Equal([750, 1500], changes);

        // Data with a missing value changes nothing.
        ranking["safetyRating"] = null;
        Assert.False(standing.SetFromJSON(json));
        ExpectError("retrieve a data from the player ranking");
        Assert.Equal([1], standing.LeagueProgressionRewardsConsumed);
    }

    [Fact]
    public void OverriddenCarReplacesThePlayersCarUntilCancelled()
    {
        KivoPlayerCar car = Read(Describe()).Car;
        List<int> changes = [];
        car.ModelDescriptionUIDChanged += changes.Add;
        car.CancelOverriddenCar();
        car.OverrideCarModelDescriptionUID(5);
        // The setter stores 6 beneath the override: reading returns 5 until the cancel uncovers
        // the 6.
        car.ModelDescriptionUID = 6;
        car.ModelDescriptionUID = 6;
        Assert.Equal(5, car.ModelDescriptionUID);
        car.CancelOverriddenCar();
        Assert.Equal(6, car.ModelDescriptionUID);
        Assert.Equal([5, 6, 6], changes);
    }

    [Fact]
    public void PlayerQualifiesForESportWithEnoughCompletedMissions()
    {
        var profile = new KivoESportProfile();
        JSONNode json = Tell(
            """{"currentMissionUID":"m7","oneTimeMissions":["a","b"],"skippableMissions":["c"],"missionsProgressionJSON":{"_finishedRaces":2}}"""
        );
        Assert.True(profile.SetFromJSON(json));
        Assert.Equal("m7", profile.CurrentMissionUID);
        // Completed missions are the one-time and the skippable ones together, here 2 + 1.
        Assert.Equal(3, profile.GetCompletedMissionsCount());
        Assert.Equal("""{"_finishedRaces":2}""", profile.CurrentMissionProgressionJSON);
        // The list of skippable missions is missing, so the data is refused as a whole and the
        // count stays 3. The progression may be missing, as the profile accepted further down
        // shows.
        Assert.False(profile.SetFromJSON(Tell("""{"currentMissionUID":"m8","oneTimeMissions":[]}""")));
        ExpectError("retrieve a data from the player e-sport profile");
        Assert.Equal(3, profile.GetCompletedMissionsCount());
        Assert.False(profile.IsPlayerQualified());
        ExpectError("Unable to get Kivo game settings");
        ExpectError("E-sport description is null");

        // Settings that were missing are looked for again.
        var settings = DataAsset.Create<KivoGameSettingsCatalog>();
        settings.SetDescription(new KivoGameSettingsDescription(1));
        DatabaseManager.Instance.Catalogs.Add(settings);
        Assert.False(profile.IsPlayerQualified());
        Assert.True(
            profile.SetFromJSON(Tell("""{"currentMissionUID":"","oneTimeMissions":["a","b","d"],"skippableMissions":["c","e"]}"""))
        );
        // Five completed missions are enough under the default settings, where three were not.
        Assert.True(profile.IsPlayerQualified());
        Assert.Equal("", profile.CurrentMissionProgressionJSON);

        static JSONNode Tell(string profile) => JSONNode.Parse($$"""{"eSportProfile":{{profile}}}""")!;
    }
}
