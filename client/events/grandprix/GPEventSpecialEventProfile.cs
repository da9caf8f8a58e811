using SeasonalContent;
using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>The player's result in a special event of a season.</summary>
public sealed class GPEventSpecialEventProfile : IKivoEventProfile
{
    private int _seasonUId = -1;

    /// <summary>The ID of its season; -1 for none.</summary>
    public int SeasonUID => _seasonUId;

    public override void Copy(ISeasonalContentProfile source)
    {
        base.Copy(source);
        if (source is GPEventSpecialEventProfile other)
            _seasonUId = other.SeasonUID;
    }

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile))
            return false;
        if (json![Keys.SeasonUID.Value] is { } season)
            _seasonUId = season.AsInt;
        return true;
    }
}
