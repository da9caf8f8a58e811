using SeasonalContent;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.TargetingMessage;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

// The player's data in the backend's format. The data arrives at each sign-in, and when a menu requests it.
public sealed partial class KivoPlayerProfile
{
    /// <summary>Values that all hosts send. Newer values must not be added, because hosts of earlier versions don't send them.</summary>
    private static readonly string[] _requiredKeys =
    [
        Keys.Player.ShortName.Value,
        Keys.Player.Number.Value,
        Keys.Player.Helmet.Value,
        Keys.Player.GamertagBanner.Value,
        Keys.Player.GamertagBadge.Value,
        Keys.Player.FlagCountryCode.Value,
        Keys.Player.CreationDate.Value,
        Keys.Player.LastLoginDate.Value,
        Keys.UID.Value,
        Keys.Player.Inventory.Value,
        Keys.Player.ServerMigrationHappened.Value,
        Keys.PlayerStats.AnalyticsProperties.Value,
    ];

    /// <summary>Functions that each read one part of the player's data. If a function fails, the later ones aren't called.</summary>
    private readonly Func<JSONNode, bool>[] _readers;

    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        base.SetFromJSON(playerJSON);
        if (playerJSON is null || !Array.TrueForAll(_requiredKeys, playerJSON.HasKey))
            return false;
        try
        {
            if (!Array.TrueForAll(_readers, read => read(playerJSON)))
                return false;
            ReadIdentity(playerJSON);
            // Only services for developers send an offset.
            if (playerJSON[Keys.Offset.Value] is { } offset)
                SeasonalManager.Instance.TimeOffset = TimeSpan.FromMilliseconds(offset.AsLong);
            _assetsCheck.Run();
            SetSeasonalContentFromJSON(playerJSON[Keys.Player.SeasonalContentProfiles.Value] as JSONArray);
        }
        catch (Exception error)
        {
            Logger.LogError(
                nameof(KivoPlayerProfile),
                $"Unable to parse Kivo Player Profile:\n- Message: {error.Message}\n- Source: {error.Source}\n- Stack:\n{error.StackTrace}",
                error
            );
            return false;
        }
        Utils.InvokeEach(_playerProfileUpdatedEvent.Alive, handler => handler(this));
        return true;
    }

    /// <summary>Writes the player for the save game. The login is a secret and isn't included.</summary>
    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param)
    {
        var player = (JSONClass)ToJSONString(ignoreDirty: true);
        player[Keys.Login.AuthLogin.Value] = null;
        player[Keys.LocalSave.PendingRewardsList.Value] = new JSONArray(
            Rewards.Select(static list => new JSONClass { [Keys.LocalSave.PendingReward.Value] = list.ToJSONString(ignoreDirty: true) })
        );
        foreach ((string key, JSONNode? seen) in TargetingProfile.SaveToJSON())
            player[key] = seen;
        return player;
    }

    /// <summary>
    /// Reads the waiting rewards and the seen messages from the save game. Returns whether the save game also contains all other data of the player.
    /// It usually doesn't, because the backend sends that data.
    /// </summary>
    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        if (
            json?[Keys.LocalSave.PendingRewardsList.Value] is not { } waiting
            || !json.HasKey(KivoTargetingMessageProfile.TARGETING_MESSAGES_KEY)
        )
        {
            SetFromJSON(json);
            return false;
        }
        foreach (JSONNode? entry in waiting.AsArray)
            if (entry?[Keys.LocalSave.PendingReward.Value] is { } reward && RewardListFactory.InstantiateFromJson(reward) is { } list)
            {
                list.SetFromJSON(reward);
                Rewards.Add(list);
            }
        TargetingProfile.LoadFromJSON(json);
        return SetFromJSON(json);
    }

    /// <summary>
    /// Reads the player's passes. After a purchase or a claimed gift, the backend sends only this part of the player's data. Skips unreadable passes,
    /// because a later version may have other types.
    /// </summary>
    public bool _SetSeasonPassesFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.SeasonPassesData.Value] is not { } entries)
            return false;
        var passes = new Dictionary<string, IPassData>();
        foreach (JSONNode? node in entries.AsArray)
        {
            if (IPassData.InstantiateWithFactory(node) is not { } pass || !pass.SetFromJSON(node))
            {
                Logger.LogError(nameof(KivoPlayerProfile), $"Failed to parse season pass JSON :\n{node}");
                continue;
            }
            if (!passes.TryAdd(pass.PassUID, pass))
                Logger.LogError(nameof(KivoPlayerProfile), $"The player has pass {pass.PassUID} more than once");
        }
        _seasonPassesData = passes;
        return true;
    }

    public void CheckGamerTagBannerUIDIntegrity() =>
        _gamertagBannerID = KivoPlayerAssets.CheckBanner(nameof(KivoPlayerProfile), _gamertagBannerID);

    public void CheckGamerTagBadgeUIDIntegrity() =>
        _gamertagBadgeID = KivoPlayerAssets.CheckBadge(nameof(KivoPlayerProfile), _gamertagBadgeID);

    /// <summary>Reads the player's identity. <see cref="PlayerProfileUpdatedEvent"/> is raised later, when the whole profile has been read.</summary>
    private void ReadIdentity(JSONNode player)
    {
        ShortName = player[Keys.Player.ShortName.Value].AsText;
        _number = player[Keys.Player.Number.Value].AsInt;
        _helmet = player[Keys.Player.Helmet.Value].AsInt;
        _gamertagBannerID = player[Keys.Player.GamertagBanner.Value].AsInt;
        _gamertagBadgeID = player[Keys.Player.GamertagBadge.Value].AsInt;
        // Players who haven't chosen a flag keep the flag of the device's country.
        _isFlagOnServer = player[Keys.Player.FlagCountryCode.Value].AsText is { Length: > 0 };
        if (_isFlagOnServer)
            SetFlagCountryCodeFromServer(player[Keys.Player.FlagCountryCode.Value].AsText);
        _CreationDate = GSExtensions.GetDate(player, Keys.Player.CreationDate.Value);
        _LastLoginDate = GSExtensions.GetDate(player, Keys.Player.LastLoginDate.Value);
        ServerUID = player[Keys.UID.Value].AsText;
        DebugLog = player[Keys.Player.DebugLog.Value].AsBool;
        // Only sent at sign-in.
        if (player[QuorServer.Parameters.FacebookUserId.Value] is { } member)
            SocialProfile.FacebookUserId = member.AsText;
        _serverMigrationHappened = player[Keys.Player.ServerMigrationHappened.Value].AsBool;
        if (player[Keys.Player.SubscribedToNewsletter.Value] is { } subscribed)
            _hasSubscribedToNewsletter = subscribed.AsBool;

        // Players who were never asked haven't agreed.
        JSONNode? analytics = player[Keys.PlayerStats.AnalyticsProperties.Value];
        AnalyticsEnabled = analytics?[Keys.PlayerStats.AnalyticsEnabled.Value].AsBool ?? false;
        AnalyticsDenied = analytics?[Keys.PlayerStats.AnalyticsDenied.Value].AsBool ?? false;
    }

    /// <summary>
    /// Replaces items that this game lacks with default items. The car is only replaced for the current player, after the backend has accepted the
    /// new car.
    /// </summary>
    private void CheckPlayerAssetsIntegrityAfterLoading()
    {
        _helmet = KivoPlayerAssets.CheckHelmet(nameof(KivoPlayerProfile), _helmet);
        CheckGamerTagBannerUIDIntegrity();
        CheckGamerTagBadgeUIDIntegrity();
        if (ReferenceEquals(GameManager.TryGetInstance?.PlayerProfile, this))
            CheckCar();
    }

    private void CheckCar()
    {
        if (Car.IsKnown())
            return;
        if (DunvikDebugManager.Instance.DebugSettings.DefaultVehicleProfile?.GenerateRandomProfile() is not { } replacement)
        {
            Logger.LogWarning(nameof(KivoPlayerCar), "No debug manager or debug settings or default vehicle profile found.");
            return;
        }
        GSManager.TryGetInstance?.AddRequest(new GSUpdateVehicleRequest(this, replacement.ModelDescUniqueID, static success =>
            {
                if (success)
                    Logger.Log(nameof(KivoPlayerCar), "Default model description UID successfully set.");
                else
                    Logger.LogError(nameof(KivoPlayerCar), "Failed to set default model description UID.");
            }));
    }
}
