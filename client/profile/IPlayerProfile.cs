namespace Zorvik.Common.Player;

/// <summary>Who the player is and what they own, as the server last told it.</summary>
public abstract class IPlayerProfile
{
    private bool _deactivatedAccount;

    /// <summary>The account's name with the framework's REST servers.</summary>
    public string AuthLogin { get; set; } = "";
    public string _AuthPassword { get; set; } = "";

    /// <summary>What the requests since the last login are signed with.</summary>
    public string _AuthSecret { get; set; } = "";

    /// <summary>Where the device receives push notifications.</summary>
    public virtual string NotificationToken { get; set; } = "";

    public abstract InventoryProfile InventoryProfile { get; }
    public QuorABTestProfile ABTestProfile { get; set; } = new();

    /// <summary>Whether the server has closed the account.</summary>
    public bool IsDeactivated() => _deactivatedAccount;

    public void _SetDeactivated(bool deactivatedAccount) => _deactivatedAccount = deactivatedAccount;

    // Each reader decides what an absent node means, and answers whether it could read.

    public abstract bool SetWalletsFromJSON(JSONNode? walletsJson);

    /// <param name="additive">Keeps the rewards that are there.</param>
    public abstract bool SetRewardsFromJSON(JSONNode? rewardsJson, bool additive);

    /// <param name="clear">Forgets the contexts that are there.</param>
    public abstract bool SetPurchasedContextsFromJSON(JSONNode? contextsJson, bool clear);

    public abstract bool SetAchievementsFromJSON(JSONArray? achievementsJson);

    public abstract bool SetSeasonalContentFromJSON(JSONArray? seasonalContentJson);

    /// <summary>Whether anything has changed since it was last sent or saved.</summary>
    public abstract bool IsProfileDirty();

    public abstract void _ResetDirtyFlags();

    /// <summary>The form in which the profile is kept on this device.</summary>
    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);
}
