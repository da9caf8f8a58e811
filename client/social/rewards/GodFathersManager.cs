/*
 * Turns a player's progress into rewards for those who invited them, and shows the rewards this
 * player has received in the same way. StartManager loads the settings, subscribes to level-ups
 * and first connections, and shows waiting rewards. Both events lead to SendRewardToGodfathers,
 * which asks the purchase service to carry out the reward. OnDestroy ends the subscriptions.
 */
using GameSettings;
using Network;
using Purchase;
using Rewards;
using Social;
using Zorvik.Network;

namespace SocialGameplay;

/// <summary>Rewards the friends who invited the player. Never started, because the game's own social network has no such invitations.</summary>
public sealed class GodFathersManager : Singleton<GodFathersManager>
{
    public static readonly string GodfatherLevelUpLocalizedId = "SOCIAL_GODCHILDLEVELUP";
    public static readonly string GodfatherFirstConnectionLocalizedId = "SOCIAL_GODCHILDFIRSTCONNECTION";

    private GodFathersSettings? _settings;

    public void StartManager()
    {
        // A missing link in this chain is logged and leaves the settings null, but the start
        // continues. Level-ups then have no effect, while first connections don't need these
        // settings.
        if (DatabaseManager.TryGetInstance is not { } database)
            LogMessage("No DatabaseManager instance.");
        else if (database.GetCatalog<GameSettingsCatalog>() is not { } catalog)
            LogMessage("No game settings catalog.");
        else if (catalog.Description is not { } description)
            LogMessage("No game settings description.");
        else
            _settings = description.GodFatherSettings;
        QuorPlayerHelper.LevelUpEvent += OnLevelUp;
        if (SocialRewardsManager.TryGetInstance is { } rewards)
            rewards.OnFirstConnection += OnFirstConnection;
        HandleGodfatherRewards();
    }

    public void StopManager()
    {
        _settings = null;
        QuorPlayerHelper.LevelUpEvent -= OnLevelUp;
    }

    public void OnLevelUp(uint level)
    {
        // Zero is no member of SocialActionType and means that this level earns nothing.
        if (_settings?.RetrieveSponsorshipStepByLevel((int)level) is { } action && action != 0)
            SendRewardToGodfathers(action);
    }

    public void OnFirstConnection() =>
        SendRewardToGodfathers(GodFathersSettings.SocialActionTypeByStep[GodFathersSettings.SponsorshipSteps.GodfatherFirstConnection]);

    /// <summary>
    /// Does nothing, without a message, if the action, player, network or service is missing. The
    /// purchase result is just logged.
    /// </summary>
    public void SendRewardToGodfathers(SocialActionType socialActionType)
    {
        if (
            SocialRewardsManager.FindAction(socialActionType) is { } action
            && GameManager.TryGetInstance?.PlayerProfile is { } player
            && INetworkManager.HasInstance
            && INetworkManager.GetNetworkService<QuorPurchaseService>() is { } service
        )
            service.PerformGodFathersPurchase(new QuorPurchaseContext(action), player, OnGodFathersPurchaseDone);
    }

    public void OnGodFathersPurchaseDone(bool success) => LogMessage($"Godfather purchase result: {success}");

    /// <summary>Shows the rewards that the player has received for the progress of invited players.</summary>
    public void HandleGodfatherRewards()
    {
        // Without a message manager the rewards stay in the profile, so a later call can still
        // show them.
        if (GameManager.TryGetInstance?.PlayerProfile is not { } player || RewardMessageManager.TryGetInstance is not { } messages)
            return;
        // The matches are copied because the loop removes them from the list being searched. Of
        // three lists, two delivered by purchase are queued and removed, and the third stays.
        foreach (RewardList list in player.Rewards.Where(static list => list.DeliveryType == RewardDeliveryType.Purchase).ToArray())
        {
            messages.EnqueueReward(list);
            player.Rewards.Remove(list);
        }
    }

    protected override void OnDestroy()
    {
        StopManager();
        // The other singleton may already be gone at this point, so it is looked up without being
        // required.
        if (SocialRewardsManager.TryGetInstance is { } rewards)
            rewards.OnFirstConnection -= OnFirstConnection;
        base.OnDestroy();
    }

    private static void LogMessage(string message) => Logger.Log(nameof(GodFathersManager), message);
}
