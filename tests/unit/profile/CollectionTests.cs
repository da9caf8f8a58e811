using Purchase;
using QuorProfile;
using Social;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Profile;

public sealed class CollectionTests : GameTest
{
    private readonly KivoPlayerProfile _player = new();

    [Fact]
    public void PendingRewardsAreKeptUntilConsumed()
    {
        RewardList Make(int id, bool isConsumed = false) =>
            new RewardListLevelUp
            {
                UniqueId = id,
                AlreadyConsumed = isConsumed,
                IsLocal = id == 7,
            };
        Assert.Equal(1, _player.GetNewRewardUniqueId());
        RewardList[] lists = [Make(3), Make(7), Make(3), Make(3, isConsumed: true)];
        foreach (RewardList list in lists)
            _player.AddReward(list);
        Assert.Equal((3, 8), (_player.Rewards.Count, _player.GetNewRewardUniqueId()));
        Assert.True(_player.SetRewardsFromJSON(null, additive: false));
        Assert.Equal(7, Assert.Single(_player.Rewards).UniqueId);
        JSONNode? rewards = JSONNode.Parse(
            """
            [ {}, { "UID": 9, "deliveryType": "LevelUp", "event": 1, "rewards": [ { "type": "XP", "value": 5 } ] } ]
            """
        );
        Assert.False(_player.SetRewardsFromJSON(rewards, additive: true));
        Assert.Equal([7, 9], _player.Rewards.Select(static list => list.UniqueId));
        ExpectError("Cannot find an adequate reward list");
    }

    [Fact]
    public void PurchasedContextsAreMergedInOrder()
    {
        int updateCount = 0;
        _player.PurchasedContextsModified += () => updateCount++;
        QuorPurchasedContextProfile Make(string context, int day, int count = 1) =>
            new()
            {
                Context = context,
                Item = "x",
                Date = new DateTime(2020, 1, day),
                Count = count,
                Prices = { [Consumable.XP] = 1.5f },
            };
        _player.IntegratePurchasedContexts([Make("a", 3), Make("b", 2), Make("a", 1)], clear: false);
        var again = new JSONClass { ["contexts"] = new JSONArray([Make("b", 2, count: 5).SaveToJSON(null)]) };
        Assert.True(_player.SetPurchasedContextsFromJSON(again, clear: true));
        Assert.Equal(["a1", "b5", "a1"], _player.PurchasedContexts.Select(static bought => $"{bought.Context}{bought.Count}"));
        Assert.Equal(1.5f, _player.GetPurchaseContext("b")!.Prices[Consumable.XP]);
        _player.RemovePurchasedContexts(["a", "c"], mostRecentOnly: true);
        _player.RemovePurchasedContexts(["c"], mostRecentOnly: false);
        Assert.Equal((1, 3), (_player.GetPurchaseContext("a")!.Date.Day, updateCount));
        again["contexts"] = JSONNode.Parse("""[ { "date": "" } ]""");
        Assert.False(_player.SetPurchasedContextsFromJSON(again, clear: false));
    }

    /// <param name="isHeld">Whether the car that was bought for a race is already in the inventory.</param>
    [Theory]
    [InlineData(true, true, true)]
    [InlineData(false, false, true)]
    [InlineData(false, true, false)]
    public void UndeliveredPurchaseCountsAsOwnedUnlessOnlyDoneIsSet(bool isHeld, bool onlyDone, bool isOwn)
    {
        var career = new QuorPlayerProfile();
        if (isHeld)
        {
            career.InventoryProfile.AddInventoryItem(
                new QuorInventoryItem("car", "race", PurchaseType.Vehicle, InventorySource.Purchase, "")
            );
        }
        else
        {
            career.PurchasedContexts.Add(new QuorPurchasedContextProfile { Item = "car", Context = "race" });
        }
        Assert.Equal(isOwn, QuorPlayerHelper.IsItemAlreadyPossessed("car", onlyDone, career));
        Assert.Equal(isOwn, QuorPlayerHelper.IsContextAlreadyPossessed("race", onlyDone, career));
        Assert.False(
            QuorPlayerHelper.IsItemAlreadyPossessed("race", onlyDone, career)
                || QuorPlayerHelper.IsContextAlreadyPossessed("car", onlyDone, career)
        );
    }

    [Fact]
    public void AchievementsFromTheServerAreUnlocked()
    {
        Assert.True(_player.LoadAchievements((JSONArray)JSONNode.Parse("""[ { "UID": "a", "unlocked": "False" } ]""")!));
        Assert.False(_player.IsAchievementUnlocked("a"));
        Assert.False(_player.SetAchievementsFromJSON((JSONArray)JSONNode.Parse("""[ { "UID": "a" }, null, { "UID": "b" } ]""")!));
        ExpectError("Achievements json is wrong");
        Assert.Equal(2, _player.Achievements.Count);
        Assert.True(_player.IsAchievementUnlocked("a"));
        Assert.False(_player.UnlockAchievement("c"));
    }

    [Fact]
    public void OnlyChangedCarsAreUploaded()
    {
        _player.Vehicles.Add(new QuorVehicleProfile());
        _player.Vehicles.Add(new QuorVehicleProfile());
        _player.VehiclePostUpload();
        Assert.False(_player.HasVehiclesDirty());
        _player.Vehicles[1].Wear = 5;
        _player.Vehicles[1]._SetDirty();
        Assert.Single(_player.VehiclesToJSONString(ignoreDirty: false));
        _player.Vehicles.Add(new QuorVehicleProfile());
        Assert.Equal(3, _player.VehiclesToJSONString(ignoreDirty: false).Count);
    }

    [Fact]
    public void PlayerHasAnIdPerSocialNetwork()
    {
        _player.AuthLogin = "device";
        _player.ServerUID = "public";
        SocialType[] networks = [SocialType.Dunvik, SocialType.Twitter, SocialType.GetSocial, SocialType.GameCenter];
        foreach (SocialType network in networks)
            _player.SetSocialUserId($"{network}'s", network);
        Assert.Equal("public", _player.GetSocialUserId(SocialType.Dunvik));
        Assert.Equal("", _player.GetSocialUserId(SocialType.Twitter));
        Assert.Equal("GetSocial's", _player.SocialProfile.GetSocialUserId);
        _player.SocialProfile.GetSocialInfos(out string id, out SocialType first);
        Assert.Equal(("GameCenter's", SocialType.GameCenter), (id, first));
        var copy = new SocialProfile();
        Assert.True(copy.SetFromJSON(_player.SocialProfile.ToJSONString(true)));
        copy.Clear();
        copy.GetSocialInfos(out id, out first);
        Assert.Equal(("", SocialType.Dunvik), (id, first));
        Assert.False(copy.SetFromJSON(new JSONClass()));
    }

    [Fact]
    public void TargetingProfileCountsHowOftenAMessageWasReceived()
    {
        TargetingMessageProfile seen = _player.TargetingProfile;
        foreach (string id in new[] { "a", "b", "a" })
            seen.AddNewMessageReceived(id);
        Assert.Equal(["b 1", "a 2"], seen.MessagesReceived.Select(static message => $"{message.MessageId} {message.TriggerCount}"));
        var copy = new TargetingMessageProfile();
        copy.SetFromJSON(seen.ToJSONString(true));
        copy.SetFromJSON(new JSONClass { ["targetingMessagesReceived"] = "c#d|e|f#g|soon#" });
        Assert.Equal(["b 0", "a 0", "c 0"], copy.MessagesReceived.Select(static message => $"{message.MessageId} {message.TriggerCount}"));
        Assert.Equal(seen.LastMessageReceivedTime, copy.FindReceivedMessage("a")!.MessageReceivedDate);
        Assert.False(copy.HasReceivedAnyMessage());
    }

    [Fact]
    public void InventoryIsSentGroupedBySourceAndType()
    {
        var inventory = new InventoryProfile();
        ReadOnlySpan<(string Id, string Context)> messages = [("1", "a"), ("2", "b"), ("1", "c")];
        foreach ((string id, string context) in messages)
        {
            inventory.AddInventoryItem(
                new()
                {
                    UniqueId = id,
                    Context = context,
                    Type = PurchaseType.Store,
                    Source = InventorySource.Reward,
                }
            );
        }
        Assert.Equal(DateTime.MinValue, inventory.LastRealTransactionDate);
        Assert.Equal(
            """
            {"sources":[{"source":"Reward","types":[{"type":"Store","items":[{"UID":"1","contexts":[{"context":"a"},{"context":"c"}]},{"UID":"2","contexts":[{"context":"b"}]}]}]}]}
            """.Trim(),
            $"{inventory.ToJSONString(ignoreDirty: true)}"
        );
        inventory._CleanDirty();
        inventory.Items[1].IsDirty = true;
        inventory.Items[1].ParentUniqueId = " ";
        Assert.Equal(
            """{"items":[{"UID":"2","context":"b","source":"Reward","type":"Store"}]}""",
            $"{inventory.ToJSONString(ignoreDirty: false)}"
        );
    }

    [Fact]
    public void StoredStickersKeepTheirLocationsAndColors()
    {
        var sticker = new KivoStickerCustomization(stickerLocationId: 4);
        sticker.UpdateStickerId(9);
        sticker.UpdateStickerColorId(7, 2);
        sticker.UpdateStickerColorId(4, 0);
        Assert.Equal("""{"stickerUID":"9","stickerLocationID":"4","stickerColorsUIDs":["4","-1","7"]}""", $"{sticker.ToJSONString(true)}");
        new KivoStickerCustomization(sticker).UpdateStickerColorId(1, 0);
        Assert.Equal([4, -1, 7], sticker.StickerColorsIds);

        var json = new JSONClass
        {
            ["UID"] = 5,
            ["masterLiveryUID"] = "2",
            ["masterLiveryColorsUIDs"] = JSONNode.Parse("""[4, "9"]"""),
        };
        json["stickersCollection"] = new JSONArray([sticker.ToJSONString(true), new JSONClass(), sticker.ToJSONString(true)]);
        var car = new KivoPlayerVehicleCustomization();
        Assert.True(car.SetFromJSON(json));
        Assert.Equal(5, car.UniqueID);
        Assert.Equal(2, car.MasterLiveryId);
        Assert.Single(car.StickerCustomizations);
        Assert.Equal(9, car.StickerCustomizations[0].StickerId);
        var copy = new KivoPlayerVehicleCustomization(car);
        Assert.Equal(0, copy.UniqueID);
        Assert.Equal(car.ToJSONString(true)["stickersCollection"]!.ToString(), copy.ToJSONString(true)["stickersCollection"]!.ToString());
        Assert.False(car.SetFromJSON(sticker.ToJSONString(true)));
        Assert.Equal([4, 9], car.MasterLiveryColorsIds);
    }

    [Fact]
    public void GeneratedIdDiffersFromExistingIds()
    {
        SharedRandom.Seed(3);
        int first = UniqueProfileHelper.GenerateUniqueID([]);
        SharedRandom.Seed(3);
        Assert.NotEqual(first, UniqueProfileHelper.GenerateUniqueID([new Kivo.Catalogs.KivoTrack(first)]));
    }
}
