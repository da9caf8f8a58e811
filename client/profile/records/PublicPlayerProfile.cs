/*
 * Holds a player's id, nickname, flag and AI mark, and fills the first three from the server's
 * JSON. Both SetFromJSON overloads lead to SetIdentity, which sets the nickname through its
 * property so that PlayerNames.Read restores escaped letters.
 */
using Zorvik.Network;

namespace Zorvik.Common.Player;

/// <summary>The data of a player that other players see.</summary>
public class PublicPlayerProfile
{
    private string _nickname = "";

    public string PlayerId { get; private set; } = "";

    public string Nickname
    {
        get => _nickname;
        set => _nickname = PlayerNames.Read(value);
    }

    public string FlagCountryCode { get; private set; } = "";
    public bool IsAI { get; private set; }

    public virtual void SetAI(bool isAI) => IsAI = isAI;

    protected void SetIdentity(string playerId, string nickname, string flagCountryCode)
    {
        PlayerId = playerId;
        Nickname = nickname;
        FlagCountryCode = flagCountryCode;
    }

    public virtual bool SetFromJSON(JSONNode? json)
    {
        // The three values are checked before any is stored, so a failed read leaves the previous
        // identity unchanged.
        if (
            json?[QuorServer.Parameters.UID.Value] is not { } id
            || json[QuorServer.Parameters.PlayerNickname.Value] is not { } nickname
            || json[QuorServer.Parameters.FlagCountryCode.Value] is not { } flag
        )
        {
            Logger.LogError(GetType().Name, "Failed to parse public player profile.");
            return false;
        }
        SetIdentity(id.AsText, nickname.AsText, flag.AsText);
        return true;
    }

    public virtual bool SetFromJSON(string json) => SetFromJSON(JSONNode.Parse(json));
}
