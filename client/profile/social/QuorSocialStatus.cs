using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Social;

/// <summary>Whether a social account can be linked to the player's account.</summary>
public enum QuorSocialStatusType
{
    /// <summary>No other player has the social account.</summary>
    Free = 0,
    UserIdTaken = 1,

    /// <summary>The player had a different social account before.</summary>
    PreviousUserIdDifferent = 2,

    /// <summary>The player who has the social account is banned.</summary>
    UserBanned = 3,

    /// <summary>No valid type.</summary>
    Count = 4,
}

/// <summary>A response about linking a social account.</summary>
public class QuorSocialStatus
{
    public QuorSocialStatusType Type { get; set; }
    public SocialType SocialType { get; set; }

    /// <summary>The player's ID in the social network.</summary>
    public string SocialUserId { get; set; } = "";

    public static QuorSocialStatusType GetSocialStatusType(JSONNode? json) =>
        Enum.TryParse(json?[Keys.State.Value].AsText, ignoreCase: true, out QuorSocialStatusType type) && Enum.IsDefined(type)
            ? type
            : QuorSocialStatusType.Count;

    public virtual bool SetFromJSON(JSONNode? data)
    {
        QuorSocialStatusType type = GetSocialStatusType(data);
        if (
            type == QuorSocialStatusType.Count
            || !Enum.TryParse(data![Keys.SocialApi.Value].AsText, ignoreCase: true, out SocialType network)
            || data[Keys.UserId.Value] is not { } user
        )
            return false;
        Type = type;
        SocialType = network;
        SocialUserId = user.AsText;
        return true;
    }

    public override string ToString() => $"Type : {Type}\nSocial API : {SocialType}\nUserId : {SocialUserId}";
}

public sealed class QuorSocialStatusFree : QuorSocialStatus;

public sealed class QuorSocialStatusPreviousUserIdDifferent : QuorSocialStatus;

public sealed class QuorSocialStatusUserBanned : QuorSocialStatus
{
    /// <summary>The login of the player who owns the social account. It is also their password: it must not be logged.</summary>
    public string OtherQuorLogin { get; set; } = "";

    public override bool SetFromJSON(JSONNode? data)
    {
        if (!base.SetFromJSON(data) || data![Keys.LogAuthLogin.Value] is not { } login)
            return false;
        OtherQuorLogin = login.AsText;
        return true;
    }
}

/// <summary>Creates the status for the type in a response.</summary>
public static class QuorSocialStatusFactory
{
    public static QuorSocialStatus? InstantiateFromType(QuorSocialStatusType type) => Create(type) ?? LogInvalidStatus(type.ToString());

    public static QuorSocialStatus? InstantiateFromJson(JSONNode? json) =>
        Create(QuorSocialStatus.GetSocialStatusType(json)) ?? LogInvalidStatus(LogSecrets.Mask(json?.ToString() ?? ""));

    /// <param name="socialStatus">Also set if only a part of it could be read.</param>
    public static bool TryReadStatus(JSONNode? data, out QuorSocialStatus? socialStatus)
    {
        socialStatus = InstantiateFromJson(data);
        return socialStatus?.SetFromJSON(data) == true;
    }

    private static QuorSocialStatus? Create(QuorSocialStatusType type) =>
        type switch
        {
            QuorSocialStatusType.Free => new QuorSocialStatusFree(),
            QuorSocialStatusType.UserIdTaken => new QuorSocialStatusUserIdTaken(),
            QuorSocialStatusType.PreviousUserIdDifferent => new QuorSocialStatusPreviousUserIdDifferent(),
            QuorSocialStatusType.UserBanned => new QuorSocialStatusUserBanned(),
            _ => null,
        };

    private static QuorSocialStatus? LogInvalidStatus(string status)
    {
        Logger.LogError(nameof(QuorSocialStatus), $"Cannot find an adequate QuorSocialStatus to parse the status : {status}");
        return null;
    }
}
