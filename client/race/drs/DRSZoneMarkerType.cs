/*
 * Tells a DRS zone's start marker from its end marker; Count is the number of kinds.
 */
namespace Zorvik.Kivo.Race;

public enum DRSZoneMarkerType
{
    Activation = 0,
    Deactivation = 1,
    Count = 2,
}
