/*
 * Converts the player to and from JSON. Data from the services enters through SetFromJSON and a
 * save game through LoadFromJSON; both end in Read, which copies the values that are present and
 * then resets the dirty flags, so that freshly read data doesn't count as changed. In the other
 * direction, ToJSONString writes either the changed fields or everything, and SaveToJSON adds the
 * waiting rewards to the full version. Keys and formats have to match between the two directions,
 * because a save game written here is read back here.
 */
using System.Globalization;
using Social;
using Zorvik.Network;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;
using SeriesKeys = Zorvik.Kivo.Network.KivoServer.Parameters;

// The player object in the formats of the career's services and of the save game. Cars, stars and challenges are sent separately.
public partial class QuorPlayerProfile
{
    /// <summary>
    /// Only the presence of these keys is tested, not their values. SetFromJSON tests them before
    /// it reads, LoadFromJSON afterwards.
    /// </summary>
    private static readonly string[] _requiredKeys =
    [
        Keys.PlayerIsInTutorial.Value,
        Keys.LastSelectedVehicleId.Value,
        Keys.PlayerValidationDate.Value,
        Keys.PlayerCountryCode.Value,
        Keys.PlayerLanguage.Value,
        Keys.PlayerCreationDate.Value,
        Keys.PlayerModificationDate.Value,
        Keys.PlayerLastLoginDate.Value,
        Keys.FlagCountryCode.Value,
    ];

    /// <summary>The key under which a save game contains the login of its player.</summary>
    internal static string Owner => SeriesKeys.Login.AuthLogin.Value;

    /// <summary>Reads the player. If a required value is missing, reads only the values of the base class and returns false.</summary>
    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        bool isRead = base.SetFromJSON(playerJSON);
        // The order matters: null and missing keys stop the chain before Read changes anything,
        // while isRead comes last so that a failure in the base class doesn't prevent the rest
        // from being read.
        return playerJSON is not null && Array.TrueForAll(_requiredKeys, playerJSON.HasKey) && Read(playerJSON, isTold: true) && isRead;
    }

    public override bool SetShortFromJSON(JSONNode? playerJSON)
    {
        // Returns before Clear, so null data leaves the current player as it was.
        if (playerJSON is null)
            return false;
        // Clearing comes first, because the short form doesn't replace every value and those of
        // the previous player would otherwise remain.
        Clear(clearLogin: false);
        bool isRead = base.SetShortFromJSON(playerJSON);
        IsDefaultProfile = false;
        _ResetDirtyFlags();
        return isRead;
    }

    /// <param name="ignoreDirty">Whether to write unchanged values as well.</param>
    public override JSONNode ToJSONString(bool ignoreDirty)
    {
        var player = (JSONClass)base.ToJSONString(ignoreDirty);
        if (ignoreDirty)
        {
            // Read ignores this value, but the key is among the required ones, so a save game
            // without it would make LoadFromJSON return false.
            player[Keys.PlayerIsInTutorial.Value] = JSONNode.Text(false);
            player[Keys.PlayerValidationDate.Value] = Write(ValidationDate);
            player[Keys.PlayerModificationDate.Value] = Write(_ModificationDate);
        }
        _SetDirtyToJSONString(player, ignoreDirty);
        return player;
    }

    /// <summary>Writes all values of the player object, and the waiting rewards.</summary>
    public override JSONNode SaveToJSON(Savegame.Param? param)
    {
        JSONNode player = ToJSONString(ignoreDirty: true);
        // Each reward list gets an object of its own, which LoadFromJSON unwraps under the same
        // key. With no rewards an empty array is still written, because LoadFromJSON also requires
        // this key.
        player[Keys.PendingRewardsList.Value] = new JSONArray(
            Rewards.Select(static list => new JSONClass { [Keys.PendingReward.Value] = list.ToJSONString(ignoreDirty: true) })
        );
        return player;
    }

    /// <summary>Reads the player from the save game. Older save games lack some values. Returns false if a required value is missing.</summary>
    public override bool LoadFromJSON(JSONNode? json, Savegame.Param? param)
    {
        // Adds to the rewards already in the list. Entries for which the factory returns null are
        // skipped and don't affect the result.
        foreach (JSONNode? entry in json?[Keys.PendingRewardsList.Value].AsArray ?? [])
            if (entry?[Keys.PendingReward.Value] is { } reward && RewardListFactory.InstantiateFromJson(reward) is { } list)
            {
                list.SetFromJSON(reward);
                Rewards.Add(list);
            }
        if (json is null)
            return false;
        if (json[Owner] is { } owner)
            AuthLogin = owner.AsText;
        if (json[SeriesKeys.Player.Nickname.Value] is { } name)
            Nickname = name.AsText;
        // Read runs first, so a save game that lacks a required key is still read as far as
        // possible; the false result only reports the gap.
        return Read(json, isTold: false) && json.HasKey(Keys.PendingRewardsList.Value) && Array.TrueForAll(_requiredKeys, json.HasKey);
    }

    private void _SetDirtyToJSONString(JSONClass player, bool ignoreDirty)
    {
        if (IsWritten(QuorProfileFieldsFlag.LastSelectedVehicleId))
            player[Keys.LastSelectedVehicleId.Value] = JSONNode.Text(_lastSelectedVehicleId);
        // One changed sponsor causes the whole list to be written, which suits ReadGodFathers, as
        // it replaces the list instead of merging it.
        if (ignoreDirty || GodFathers.IsDirty())
        {
            player[Keys.GodFathers.Value] = new JSONArray(
                GodFathers.ConvertAll(static sponsor =>
                    (JSONNode?)new JSONClass { [Keys.Value.Value] = sponsor.UID, [Keys.SocialApi.Value] = sponsor.SocialType.ToString() }
                )
            );
        }
        if (ignoreDirty || _settingsProfile.IsDirty())
            _settingsProfile.ToJSONString(player, ignoreDirty);
        if (ignoreDirty || AutoLevelProfile.IsDirty())
            AutoLevelProfile.ToJSONString(player, ignoreDirty: false);
        if (ignoreDirty || FlashEventsProfile.IsDirty())
            FlashEventsProfile.ToJSONString(player, ignoreDirty: false);
        // These values are copied into the player object itself, not nested under a key, which is
        // why Read hands the whole player object to TargetingProfile.
        if (ignoreDirty || TargetingProfile.IsDirty())
            foreach ((string key, JSONNode? value) in (JSONClass)TargetingProfile.ToJSONString(ignoreDirty))
                player[key] = value;
        if (IsWritten(QuorProfileFieldsFlag.GameFlags))
            player[Keys.PlayerGameFlags.Value] = JSONNode.Text(_gameFlags.Data);
        if (IsWritten(QuorProfileFieldsFlag.NextVehicleUID))
            player[Keys.NextVehicleUID.Value] = JSONNode.Text(_nextVehicleUID);
        if (IsWritten(QuorProfileFieldsFlag.NotificationToken))
            player[Keys.NotificationToken.Value] = NotificationToken;

        bool IsWritten(QuorProfileFieldsFlag flag) => ignoreDirty || _IsDirtyField(flag);
    }

    /// <summary>Reads the values that the data contains.</summary>
    /// <param name="isTold">Whether the data comes from the services, which always send the settings.</param>
    private bool Read(JSONNode player, bool isTold)
    {
        // Here and below, a missing key generally leaves the current value untouched, so partial
        // data is allowed.
        if (player[Keys.LastSelectedVehicleId.Value] is { } car)
            _lastSelectedVehicleId = car.AsInt;
        if (player[Keys.FirstDailyConnection.Value] is { } first)
            FirstDailyConnection = first.AsBool;
        // No sponsor key counts as success and keeps the list, whereas an empty array empties it.
        bool isRead = player[Keys.GodFathers.Value] is not { } sponsors || ReadGodFathers(sponsors.AsArray);
        // A save game without settings skips this step, so their absence can't turn the result
        // false.
        if (isTold || player.HasKey(Keys.PlayerSettings.Value))
            isRead &= _settingsProfile.SetFromJSON(player);
        // The &= operator always evaluates its right side, so each part is read even after an
        // earlier one has failed.
        isRead &= AutoLevelProfile.SetFromJSON(player);
        isRead &= FlashEventsProfile.SetFromJSON(player);
        if (player.HasKey(Keys.TargetingMessagesReceived.Value))
            TargetingProfile.MessagesReceived.Clear();
        isRead &= TargetingProfile.SetFromJSON(player);
        if (player[Keys.PlayerGameFlags.Value] is { } flags)
            _gameFlags.Data = flags.AsInt;
        if (player[Keys.UtcOffset.Value] is { } offset)
            UtcOffset = offset.AsInt;
        // Unlike the other values, a missing ID is computed anew from the vehicles instead of
        // keeping its current value.
        _nextVehicleUID = player[Keys.NextVehicleUID.Value] is { } next ? next.AsInt : ComputeNextVehicleUIDFromVehicles();

        if (player[Keys.NotificationToken.Value] is { } token)
            base.NotificationToken = token.AsText;
        if (player[Keys.LogAuthSecret.Value] is { } secret)
            _AuthSecret = secret.AsText;
        if (player[Keys.PlayerKey.Value] is { } key)
            _Key = key.AsText;
        if (player[Keys.SubstituteNickname.Value] is { } name)
            SubstituteNickname = name.AsText;
        if (player[Keys.PlayerValidationDate.Value] is { } validated)
            ValidationDate = ReadDate(validated);
        if (player[Keys.PlayerCreationDate.Value] is { } created)
            _CreationDate = ReadDate(created);
        if (player[Keys.PlayerModificationDate.Value] is { } modified)
            _ModificationDate = ReadDate(modified);
        if (player[Keys.PlayerLastLoginDate.Value] is { } seen)
            _LastLoginDate = ReadDate(seen);
        if (player[Keys.PlayerCountryCode.Value] is { } country)
            CountryCode = country.AsText;
        if (player[Keys.PlayerLanguage.Value] is { } language)
            Language = language.AsText;
        if (player[Keys.FlagCountryCode.Value] is { } flag)
            SetFlagCountryCodeFromServer(flag.AsText);
        LoginTimeInSeconds = ZorvikTime.RealtimeSinceStartup;
        if (player[Keys.SupportId.Value] is { } support)
            SupportId = support.AsText;
        if (player[Keys.AnalyticsEnabled.Value] is { } analytics)
            AnalyticsEnabled = analytics.AsBool;
        IsDefaultProfile = false;
        // Has to stay after the assignments above, so that none of them leaves a field marked as
        // changed and due to be sent back.
        _ResetDirtyFlags();
        return isRead;

        static DateTime ReadDate(JSONNode date) =>
            Utils.TryParseDate(date.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
    }

    /// <summary>Replaces the list of people who have invited the player.</summary>
    private bool ReadGodFathers(JSONArray sponsors)
    {
        bool areRead = true;
        GodFathers.Clear();
        foreach (JSONNode? sponsor in sponsors)
        {
            // An entry needs both an ID and a known network name. If one of three entries names an
            // unknown network, the other two are added, the bad one is logged, and the result is
            // false.
            if (
                sponsor?[Keys.Value.Value] is { } uid
                && Enum.TryParse(sponsor[Keys.SocialApi.Value].AsText, ignoreCase: true, out SocialType network)
            )
                GodFathers._CleanAdd(new GodfatherProfile(uid.AsText, network));
            else
            {
                LogError($"Godfather json is wrong : {sponsor}");
                areRead = false;
            }
        }
        return areRead;
    }

    /// <summary>
    /// Uses the same format and invariant culture as ReadDate, so dates survive a round trip
    /// whatever the language of the device.
    /// </summary>
    private static string Write(DateTime date) => date.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture);
}
