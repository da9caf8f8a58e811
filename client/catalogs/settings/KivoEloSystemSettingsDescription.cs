/*
 * Carries the parameters of a skill rating as serialized fields with read-only properties, and
 * calculates nothing itself.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.EloSystemSettings;

/// <summary>Parameters for the players' skill rating. Nothing reads them.</summary>
public sealed class KivoEloSystemSettingsDescription : StoredRecord
{
    /// <summary>
    /// Starts at 0, as the only parameter here without an initial value of its own.
    /// </summary>
    [DtdSerializeField]
    internal float _defaultSkillValue;

    [DtdSerializeField]
    internal float _defaultVarianceValue = 175f;

    /// <summary>
    /// This factor and the number of games in the next field both start at 1.
    /// </summary>
    [DtdSerializeField]
    internal float _skillDeltaFactorStartValue = 1f;

    [DtdSerializeField]
    internal float _skillDeltaFactorGamesToZero = 1f;

    [DtdSerializeField]
    internal float _skillOffsetPerWinLoseStreak = 7f;

    public float DefaultSkillValue => _defaultSkillValue;
    public float DefaultVarianceValue => _defaultVarianceValue;
    public float SkillDeltaFactorStartValue => _skillDeltaFactorStartValue;
    public float SkillDeltaFactorGamesToZero => _skillDeltaFactorGamesToZero;
    public float SkillOffsetPerWinLoseStreak => _skillOffsetPerWinLoseStreak;
}
