/*
 * Wraps a full player profile that was read from the data of a social account, and passes on the
 * values that are needed to show that player. The constructor does the reading, and GetUserIdTaken
 * then copies the values into the status for an account that already belongs to someone.
 */
using Social;

namespace Zorvik.Kivo.Player.Social;

/// <summary>The profile of the player who is linked to a social account.</summary>
public sealed class KivoSocialStatus : QuorSocialStatus
{
    private readonly KivoPlayerProfile _playerProfile = new();

    public KivoSocialStatus(JSONNode? playerJSON)
    {
        if (_playerProfile.SetFromJSON(playerJSON))
            return;
        // The JSON is kept out of the message, because the login in it must not be logged.
        Logger.LogError(nameof(KivoSocialStatus), "Failed to parse social player profile.");
        // Nothing of a failed read is kept, not even the login, so the object stays usable but
        // empty.
        _playerProfile.Clear(clearLogin: true);
    }

    public string ServerUID => _playerProfile.ServerUID;
    public string Nickname => _playerProfile.Nickname;
    public string ShortName => _playerProfile.ShortName;
    public string AuthLogin => _playerProfile.AuthLogin;
    public float KivoTickets => _playerProfile.WalletProfile.KivoTickets;
    public float ResourcePoints => _playerProfile.WalletProfile.ResourcePoints;
    public int LeagueTier => _playerProfile.Ranking.LeagueTier;
    public int CupsPoints => _playerProfile.Ranking.CupsPoints;

    /// <summary>
    /// Returns the progress that is stored with the social account. Players have to choose between this progress and the progress on their device.
    /// </summary>
    public QuorSocialStatusUserIdTaken GetUserIdTaken()
    {
        // The network, the user ID there, the level, stars and league values aren't set. The
        // getters for the level, stars and league values therefore throw on this object.
        var taken = new QuorSocialStatusUserIdTaken
        {
            Type = QuorSocialStatusType.UserIdTaken,
            OtherQuorLogin = AuthLogin,
            OtherQuorNickname = Nickname,
        };
        taken.SetString(SocialStatusKeys.Shortname_string, ShortName);
        taken.SetString(SocialStatusKeys.KivoCountryCode_string, _playerProfile.FlagCountryCode);
        taken.SetInt(SocialStatusKeys.LeagueNumber_int, LeagueTier);
        taken.SetInt(SocialStatusKeys.XPPoints_int, (int)_playerProfile.WalletProfile.XP);
        taken.SetInt(SocialStatusKeys.CupsPoints_int, CupsPoints);
        // The cast cuts off the fraction: 12.9 tickets become 12.
        taken.SetInt(SocialStatusKeys.KivoCreditsCount_int, (int)KivoTickets);
        taken.SetInt(SocialStatusKeys.KivoTeamID_int, _playerProfile.Car.ModelDescriptionUID);
        taken.SetInt(SocialStatusKeys.KivoHelmetID_int, _playerProfile.Helmet);
        taken.SetInt(SocialStatusKeys.KivoPlayerNumber_int, _playerProfile.Number);
        return taken;
    }
}
