/*
 * Copies a login response into the player's profile through the profile's own setters.
 * SetProfilesFromJSON drives it: two checks can stop it before anything is changed, then it passes
 * each JSON node on, directly or through a small helper that decides what a missing node means.
 * The results are combined into one bool, which A/B tests don't affect.
 */
using Zorvik.Network;

namespace Network;

// Reads the player's whole profile from the response to a login.
public partial class QuorLoginRestRequest
{
    private const string Tag = nameof(QuorLoginRestRequest);

    /// <summary>Reads the player's profile. If a part is invalid, returns false but still reads the others.</summary>
    protected virtual bool SetProfilesFromJSON(QuorPlayerProfile? profile, JSONNode loginData)
    {
        if (profile is null)
        {
            Logger.LogError(Tag, "Cannot update null player profile.");
            return false;
        }
        if (loginData[QuorServer.Parameters.LogQuorPlayer.Value] is not { } player)
        {
            Logger.LogError(Tag, "Cannot update player profile as there are missing informations in JSON response.");
            return false;
        }

        // The operator &= evaluates its right side even when isRead is already false, which &&
        // would not. With malformed vehicles, isRead turns false there, the wallets and the later
        // parts are still read, and the method returns false.
        bool isRead = profile.SetFromJSON(player);
        isRead &= LogIfMalformed(profile.SetVehiclesFromJSON(loginData[QuorServer.Parameters.Vehicles.Value]), "vehicles");
        isRead &= LogIfMalformed(profile.SetJobProfilesFromJSON(loginData[QuorServer.Parameters.JobProfile.Value]), "jobs");
        isRead &= LogIfMalformed(profile.SetWalletsFromJSON(loginData[QuorServer.Parameters.Wallets.Value]), "wallets");
        isRead &= LogIfMalformed(profile.SetRewardsFromJSON(loginData[QuorServer.Parameters.Rewards.Value], additive: false), "rewards");
        // The node is cast with "as", so the setter receives null if the server sent something
        // other than an array.
        isRead &= ReadNeeded(
            loginData[QuorServer.Parameters.PlayerProgression.Value],
            json => profile.MergeProgressionFromJSON(json as JSONArray),
            "No progression find in the login response."
        );
        isRead &= ReadOptional(loginData[QuorServer.Parameters.Challenges.Value], json => profile.SetChallengesFromJSON(json as JSONArray));
        isRead &= ReadNeeded(
            loginData[QuorServer.Parameters.PurchasedContexts.Value],
            json => profile.SetPurchasedContextsFromJSON(json, clear: true),
            "No purchased context found in the login response."
        );
        isRead &= ReadNeeded(
            loginData[QuorServer.Parameters.Achievements.Value],
            json => profile.SetAchievementsFromJSON(json as JSONArray),
            "No Achievements found in the login response."
        );
        ReadABTests(profile, loginData[QuorServer.Parameters.ABTests.Value]);
        isRead &= ReadInventory(profile, loginData);
        isRead &= ReadOptional(loginData[QuorServer.Parameters.SeasonalContentProfiles.Value], json =>
            profile.SetSeasonalContentFromJSON(json as JSONArray)
        );
        return isRead;
    }

    /// <summary>
    /// The part has already been read when this is called, as its result is the argument. The
    /// result is returned unchanged so that it fits into the &amp;= chain.
    /// </summary>
    private static bool LogIfMalformed(bool isRead, string part)
    {
        if (!isRead)
            Logger.LogError(Tag, $"Json for {part} sent by server is malformed!");
        return isRead;
    }

    private static bool ReadNeeded(JSONNode? json, Func<JSONNode, bool> reader, string complaint)
    {
        if (json is not null)
            return reader(json);
        Logger.LogError(Tag, complaint);
        return false;
    }

    /// <summary>
    /// A missing node counts as read, and the reader isn't called. A node that is present can still
    /// fail.
    /// </summary>
    private static bool ReadOptional(JSONNode? json, Func<JSONNode, bool> reader) => json is null || reader(json);

    /// <summary>Reads the player's A/B tests. A login also works without them.</summary>
    private void ReadABTests(QuorPlayerProfile profile, JSONNode? json)
    {
        bool isDebugging = NetworkManager != null && NetworkManager.NetworkDebugMode;
        if (json is null)
        {
            if (isDebugging)
                Logger.Log(Tag, "No ABTests Profile found in the login response. It means no AB test is currently running on the server.");
        }
        else if (!profile.ABTestProfile.SetFromJSON(json))
            Logger.LogError(Tag, "Cannot parse the ABTests Profile.");
        else if (isDebugging)
            Logger.Log(Tag, profile.ABTestProfile);
    }

    private static bool ReadInventory(QuorPlayerProfile profile, JSONNode loginData)
    {
        // Without the key, the inventory and the date of the last real transaction stay as they
        // are, and the login isn't failed.
        if (!loginData.HasKey(QuorServer.Parameters.Inventory.Value))
        {
            Logger.LogWarning(Tag, "No Inventory found in the login response.");
            return true;
        }
        // The setter gets the whole login data, not only the inventory node.
        bool isRead = profile.InventoryProfile.SetFromJSON(loginData);
        // The date is read even if the inventory was invalid, and has no influence on the result.
        if (loginData[QuorServer.Parameters.LastRealTransaction.Value] is { } date)
            profile.InventoryProfile.SetLastRealTransactionFromJSON(date);
        return isRead;
    }
}
