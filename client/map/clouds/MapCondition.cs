using QuorProfile;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Serialization;

/// <summary>True while a zone is unlocked but still covered by clouds.</summary>
public sealed class MapCondition : Condition
{
    public enum ValidationType
    {
        ZoneUnlockedButNotRevealed = 0,
    }

    public enum ZoneSpecificValidation
    {
        AnyZone = 0,
        SpecificZone = 1,
    }

    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal ZoneSpecificValidation _specificZoneValidation;

    /// <summary>ID of the zone in the catalog.</summary>
    [DtdSerializeField]
    internal int _zoneId = -1;

    public override bool Evaluate()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return false;
        bool holds =
            _validationType == ValidationType.ZoneUnlockedButNotRevealed
            && _specificZoneValidation switch
            {
                ZoneSpecificValidation.AnyZone => player.Progression.Exists(zone => IsPending(zone, player.Stars)),
                ZoneSpecificValidation.SpecificZone => player.Progression.Find(zone => zone.UID == _zoneId) is { } zone
                    && IsPending(zone, player.Stars),
                _ => false,
            };
        return holds != _invertCondition;
    }

    private static bool IsPending(QuorZoneProgressionProfile progression, int stars) =>
        !progression.Discovered
        && MapElementCatalog.Current is { } catalog
        && catalog.ContainsZone(progression.UID)
        && catalog.FindZone(progression.UID)!.StarCountToUnlock <= stars;
}
