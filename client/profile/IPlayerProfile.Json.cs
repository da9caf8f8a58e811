using System.Globalization;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Common.Player;

// The player's identity in the servers' formats.
public abstract partial class IPlayerProfile
{
    private static readonly string[] _identity =
    [
        Keys.Login.IsARealLiveServer.Value,
        Keys.Login.NextMaintenanceDate.Value,
        Keys.Player.Nickname.Value,
        Keys.Player.VipSubscriptionEndDate.Value,
        Keys.Player.DebugLog.Value,
    ];

    private static readonly string[] _shortIdentity =
    [
        Keys.Login.AuthLogin.Value,
        Keys.Player.Nickname.Value,
        Keys.Player.LastLoginDate.Value,
        Keys.Player.FlagCountryCode.Value,
    ];

    /// <summary>Reads the player's identity. Incomplete data changes nothing.</summary>
    public virtual bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON is null || !Array.TrueForAll(_identity, playerJSON.HasKey))
            return true;
        try
        {
            _isOnARealLiveServer = playerJSON[Keys.Login.IsARealLiveServer.Value].AsBool;
            _nextMaintenanceDateUTC = GSExtensions.GetDate(playerJSON, Keys.Login.NextMaintenanceDate.Value);
            // Only sent when the player signs in.
            if (playerJSON[Keys.Login.AuthLogin.Value] is { } login)
                AuthLogin = login.AsText;
            Nickname = playerJSON[Keys.Player.Nickname.Value].AsText;
            DebugLog = playerJSON[Keys.Player.DebugLog.Value].AsBool;
            if (playerJSON[Keys.Debug.Url.Value] is { } url)
                DebugLogUrl = url.AsText;

            // A negative date stands for an unlimited subscription.
            SetVipSubscriptionEndFromServer(
                playerJSON[Keys.Player.VipSubscriptionEndDate.Value].AsLong < 0
                    ? DateTime.MaxValue
                    : GSExtensions.GetDate(playerJSON, Keys.Player.VipSubscriptionEndDate.Value)
            );
        }
        catch (Exception error)
        {
            Logger.LogError(GetType().Name, $"Unable to parse IPlayer Profile:\n{error.Message}", error);
        }
        return true;
    }

    /// <summary>Reads the short form that the world map's services send.</summary>
    public virtual bool SetShortFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON is null || !Array.TrueForAll(_shortIdentity, playerJSON.HasKey))
            return false;
        AuthLogin = playerJSON[Keys.Login.AuthLogin.Value].AsText;
        _nickname = playerJSON[Keys.Player.Nickname.Value].AsText;
        _LastLoginDate = Utils.TryParseDate(
            playerJSON[Keys.Player.LastLoginDate.Value].AsText,
            INetworkManager.DateFormat,
            CultureInfo.InvariantCulture
        );
        _flagCountryCode = playerJSON[Keys.Player.FlagCountryCode.Value].AsText;
        _ResetDirtyFlags();
        return true;
    }

    /// <summary>Writes the format of the world map's services.</summary>
    /// <param name="ignoreDirty">Whether to write unchanged values as well.</param>
    public virtual JSONNode ToJSONString(bool ignoreDirty)
    {
        var player = new JSONClass();
        if (ignoreDirty)
            player[Keys.Login.AuthLogin.Value] = AuthLogin;
        Write(Keys.Player.Nickname, ProfileFieldsFlag.Nickname, Nickname);
        if (ignoreDirty)
        {
            player[Keys.Player.VipSubscriptionEndDate.Value] = Date(_vipSubscriptionEndDate);
            player[Keys.VIP.Value] = JSONNode.Text(IsVIP);
        }
        Write(Keys.Player.CountryCode, ProfileFieldsFlag.CountryCode, CountryCode);
        Write(Keys.Player.Language, ProfileFieldsFlag.Language, Language);
        Write(Keys.Player.CreationDate, ProfileFieldsFlag.CreationDate, Date(_CreationDate));
        Write(Keys.Player.LastLoginDate, ProfileFieldsFlag.LastLoginDate, Date(_LastLoginDate));
        Write(Keys.Player.FlagCountryCode, ProfileFieldsFlag.FlagCountryCode, FlagCountryCode);
        return player;

        void Write(Server.Parameter key, ProfileFieldsFlag flag, string value)
        {
            if (ignoreDirty || (_dirtyFieldsFlags & flag) != 0)
                player[key.Value] = value;
        }
    }

    /// <summary>Returns a text for logs. It contains no login.</summary>
    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"Player : {Nickname} {SubstituteNickname} "
                + $"{ValidationDate:u} {CountryCode} {Language} {_CreationDate:u} {_ModificationDate:u} {_LastLoginDate:u}"
        );

    private static string Date(DateTime date) => date.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture);
}
