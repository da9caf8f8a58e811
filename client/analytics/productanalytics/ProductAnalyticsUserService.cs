/*
 * Reports the player's progress, parts, account, friends and answers to questions as analytics
 * events. Methods with an event of their own copy the parameters into an EventProperties and call
 * the inherited Send; the others only call Refresh, and their parameters go no further. The three
 * part events share Describe for the part's rarity and ID. MigratePlayerAccount is the exception:
 * it talks to Service directly, because the user ID has to change right after the event, and so it
 * must check the plugin itself.
 */
using System.Globalization;

namespace Analytics;

public sealed class ProductAnalyticsUserService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IUserServiceAPI
{
    /// <summary>
    /// The property is a constant true: the event stands for acceptance only, and this class has no
    /// counterpart for a refusal.
    /// </summary>
    public void AcceptEULA(PlayerData playerData) => Send(playerData, "acceptEULA", new EventProperties { ["acceptEULA"] = true });

    public void TutorialStep(PlayerData playerData, AnalyticsTutorialParameters parameters) =>
        Send(
            playerData,
            "tutorial",
            new EventProperties
            {
                ["tutorialStep"] = parameters.Step,
                ["action"] = parameters.TutorialEvent,
                ["tutorialDialog"] = parameters.Dialog,
                ["tutorialFacebookLogged"] = parameters.IsLoggedToFacebook,
                ["tutorialStepDuration"] = parameters.StepDuration,
                ["tutorialClubEngineerCalled"] = parameters.IsClubEngineerCalled,
                ["tutorialCarChosenIsPremium"] = parameters.IsPremiumVehicleChosen,
            }
        );

    // These events have no name of their own. They only update the player's properties.
    public void Achievement(PlayerData playerData, AnalyticsAchievementParameters parameters) => Refresh(playerData);

    public void UserSocialInformation(PlayerData playerData, AnalyticsSocialInformationParameters parameters) => Refresh(playerData);

    public void UserProgression(PlayerData playerData, AnalyticsRaceProgressionParameters parameters) => Refresh(playerData);

    public void LeagueChanged(PlayerData playerData, LeagueChange change) =>
        Send(playerData, "leagueChanged", new EventProperties { ["change"] = change });

    /// <summary>
    /// Sends the level as text, not as a number. The invariant culture keeps the language settings
    /// of the device from affecting it.
    /// </summary>
    public void LevelUp(PlayerData playerData, int newLevel) =>
        Send(playerData, "Level_up", new EventProperties { ["level"] = newLevel.ToString(CultureInfo.InvariantCulture) });

    // Parts.

    public void EquipPart(PlayerData playerData, RnDPartParameters parameters) => Send(playerData, "part_equip", Describe(parameters));

    /// <summary>
    /// Cost and reward are in different currencies: recycle_cost counts Kivo credits,
    /// recycle_reward resource points. They can't be subtracted from each other.
    /// </summary>
    public void RecyclePart(PlayerData playerData, RnDPartRecycledParameters parameters)
    {
        EventProperties properties = Describe(parameters);
        properties["recycle_cost"] = parameters.kivoCreditsSpent;
        properties["nb_parts_recycled"] = parameters.partsCountSpent;
        properties["recycle_reward"] = parameters.resourcePointsEarned;
        Send(playerData, "part_recycle", properties);
    }

    /// <summary>
    /// The level sent is the one reached, not the one left: an upgrade from 3 to 4 sends 4. The
    /// cost is in resource points.
    /// </summary>
    public void UpgradePart(PlayerData playerData, RnDPartUpgradedParameters parameters)
    {
        EventProperties properties = Describe(parameters);
        properties["upgrade_lvl"] = parameters.levelAfterUpgrade;
        properties["upgrade_cost"] = parameters.resourcePointsSpent;
        Send(playerData, "part_upgrade", properties);
    }

    // The account and friends.

    /// <summary>Sends the last event of the old account.</summary>
    public void MigratePlayerAccount(PlayerData playerData, string newPlayerUID)
    {
        if (!CheckPluginInitialized())
            return;
        SetUserProperties(playerData);
        // Still goes to the old account, as the ID changes only at the end of the method.
        Service.SetUserProperties(new EventProperties { ["migrated"] = true });
        Service.LogEvent("migratePlayerAccount", new EventProperties { ["new_player_login"] = newPlayerUID });
        // Must stay last: if the ID changed earlier, the migrated flag and the event would be
        // recorded under newPlayerUID. From here on, the service works with the new account.
        Service.SetUserId(newPlayerUID);
    }

    public void SmartInvite(PlayerData playerData, AnalyticsSmartInviteParameters parameters) =>
        Send(
            playerData,
            "smartInvite",
            new EventProperties
            {
                ["smartInviteSocialNetwork"] = parameters.SocialNetwork.Value,
                ["smartInviteHandler"] = parameters.Handler.Value,
            }
        );

    public void SocialCarouselActionDone(PlayerData playerData, AnalyticsSocialCarouselParameters parameters) =>
        Send(
            playerData,
            "socialCarouselActionDone",
            new EventProperties
            {
                ["socialCarouselAction"] = parameters.Action.Value,
                ["socialCarouselContext"] = parameters.Context.Value,
                ["socialCarouselPlatformType"] = parameters.SocialNetwork.Value,
            }
        );

    /// <summary>
    /// Turns the one interaction type into three flags, at most one of which is 1: a share gives 0
    /// for invite_sent, 0 for invite_accepted and 1 for share. A type outside these three gives 0
    /// for all of them. The location and platform are sent for invitations too, not only for
    /// shares.
    /// </summary>
    public void SocialInteraction(PlayerData playerData, AnalyticsSocialInteractionParameters parameters)
    {
        Send(
            playerData,
            "friends",
            new EventProperties
            {
                ["invite_sent"] = Is(AnalyticsSocialInteractionType.InviteSent),
                ["invite_accepted"] = Is(AnalyticsSocialInteractionType.InviteAccepted),
                ["share"] = Is(AnalyticsSocialInteractionType.Share),
                ["share_location"] = parameters.Context,
                ["share_platform"] = parameters.SocialPlatform.Value,
            }
        );

        // Reads parameters from the enclosing method and returns a number, so the flags are sent
        // as 1 or 0 and not as true or false.
        int Is(AnalyticsSocialInteractionType type) => parameters.Type == type ? 1 : 0;
    }

    public void UserSocialConnection(PlayerData playerData, AnalyticsSocialConnectionParameters parameters) =>
        Send(
            playerData,
            "userSocialConnection",
            new EventProperties { ["socialPlatform"] = parameters.SocialPlatform.Value, ["context"] = parameters.Context }
        );

    // Messages, questions and videos.

    public void UserMessageOpened(PlayerData playerData, AnalyticsUserMessageParameters parameters) =>
        Send(
            playerData,
            "userMessageOpened",
            new EventProperties { ["userMessageName"] = parameters.MessageName, ["userMessageResponse"] = parameters.Response.Value }
        );

    public void UserNotificationQuestion(PlayerData playerData, AnalyticsNotificationQuestionParameters parameters) =>
        Send(
            playerData,
            "userNotificationQuestion",
            new EventProperties
            {
                ["response"] = parameters.Response.Value,
                ["validated"] = parameters.Validated.Value,
                ["context"] = parameters.Context,
            }
        );

    public void UserRateUsQuestion(PlayerData playerData, AnalyticsRateUsQuestionParameters parameters) =>
        Send(
            playerData,
            "userRateUsQuestion",
            new EventProperties { ["response"] = parameters.Response.Value, ["context"] = parameters.Context }
        );

    /// <summary>
    /// Parameters created with just a context keep their defaults, so an advertisement without a
    /// reward still sends a currency, with amount_received = 0. Check the amount before relying on
    /// the currency.
    /// </summary>
    public void WatchVideoAd(PlayerData playerData, AnalyticsWatchVideoAdParameters parameters) =>
        Send(
            playerData,
            "watchVideoAd",
            new EventProperties
            {
                ["context"] = parameters.Context,
                ["virtual_currency"] = parameters.Currency,
                ["amount_received"] = parameters.Amount,
            }
        );

    /// <summary>
    /// Takes the general part type, which the parameters for equipping, recycling and upgrading all
    /// fit, and returns a new object to which the callers can add.
    /// </summary>
    private static EventProperties Describe(RnDPartParameters part) =>
        new() { ["rarity_part"] = part.partRarity, ["part_id"] = part.partID };
}
