/*
 * Holds separate participation amounts for single races, duels, GP qualifying and GP races as
 * serialized fields, with read-only properties for public access.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Experience;

/// <summary>Experience points for taking part in races.</summary>
public sealed class KivoRaceXpSettingsDescription : StoredRecord
{
    /// <summary>
    /// Like the other amounts, this is 0 until a value is read or assigned.
    /// </summary>
    [DtdSerializeField]
    internal int _singleParticipationXP;

    [DtdSerializeField]
    internal int _duelParticipationXP;

    [DtdSerializeField]
    internal int _gpQualifParticipationXP;

    [DtdSerializeField]
    internal int _gpRaceParticipationXP;

    public int SingleParticipationXP => _singleParticipationXP;
    public int DuelParticipationXP => _duelParticipationXP;
    public int GPQualifParticipationXP => _gpQualifParticipationXP;
    public int GPRaceParticipationXP => _gpRaceParticipationXP;
}
