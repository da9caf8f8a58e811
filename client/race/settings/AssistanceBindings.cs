/*
 * Turns assistance levels into coefficients in three ways: by a lookup in a stepped table, by a
 * curve, or by interpolation between a value without assistance and one with full assistance.
 * Tables and curve come from the assistance description, and give 0 if it is missing. The
 * interpolated values come from the derby settings, which have no such fallback, so the race
 * settings must be loaded before those methods are called.
 */
using RaceSettings;

/// <summary>Converts the level of a driving assistance, from 0 to 1, to its effect on the car.</summary>
public static class AssistanceBindings
{
    private const string Tag = "[AssistanceBindings]";
    /// <summary>
    /// Levels from 0 to 1 give the indices 0 to 4, so a table needs five entries to cover them.
    /// </summary>
    private const float StepsPerLevel = 4f;

    public static float EvaluateAutoBrakingCoefficient(float entryValue) =>
        GetTableValue(GetReportedDescription()?.BrakingAssistanceBindings, entryValue);

    public static float EvaluateAutoVelocityCoefficient(float entryValue) =>
        GetTableValue(GetReportedDescription()?.AccelerationAssistanceBindings, entryValue);

    public static float EvaluateAssistanceRatio(float entryValue) =>
        GetTableValue(GetReportedDescription()?.BrakingAssitanceOpponentsSpeedBindings, entryValue);

    /// <summary>
    /// Evaluates the curve at the exact level, without the rounding to steps that the tables have.
    /// </summary>
    public static float EvaluateJumpCautionCoefficient(float entryValue) =>
        GetReportedDescription()?.JumpCautionCurve.Evaluate(entryValue) ?? 0f;

    public static float EvaluateAutoSteeringControlCoefficient(float entryValue) => entryValue;

    /// <summary>
    /// The same for each level; the argument has no effect.
    /// </summary>
    public static float EvaluateAutoSteeringControlMaxVelocity(float entryValue) => 2f;

    public static float EvaluateExtraGravityCoefficient(float entryValue) =>
        Maths.Lerp(Derby.ExtraGravityCoefficientNoAssist, Derby.ExtraGravityCoefficientFullAssist, entryValue);

    public static float EvaluateExtraGravityCoefficientWhenCollidingWallOnAir(float entryValue) =>
        Maths.Lerp(
            Derby.ExtraGravityCoefficientWhenCollidingWallOnAirNoAssist,
            Derby.ExtraGravityCoefficientWhenCollidingWallOnAirFullAssist,
            entryValue
        );

    public static float EvaluateOpponentExtraGravityCoefficientOnAir(float entryValue) =>
        Maths.Lerp(Derby.OpponentExtraGravityCoefficientOnAirNoAssist, Derby.OpponentExtraGravityCoefficientOnAirFullAssist, entryValue);

    public static float EvaluateOpponentExtraFrictionScale(float entryValue) =>
        Maths.Lerp(Derby.OpponentExtraFrictionScaleNoAssist, Derby.OpponentExtraFrictionScaleFullAssist, entryValue);

    /// <summary>
    /// Returns null without a log entry if there is no database, but logs which part is missing
    /// further down the chain.
    /// </summary>
    public static AssistanceSettingsDescription? GetAssistanceDesctiption()
    {
        if (DatabaseManager.TryGetInstance is not { } database)
            return null;
        if (database.GetCatalog<RaceSettingsCatalog>() is not { } catalog)
            return LogMissing("RaceSettingsCatalog from Database");
        if (catalog.Description is not { } settings)
            return LogMissing("settings Description from RaceSettingsCatalog");
        return settings.AssistanceSettingsDescription ?? LogMissing("AssistanceSettingsDescription from RaceSettingsDescription");
    }

    private static RaceModesGlobalSettings.DerbySettings Derby =>
        DatabaseManager.Instance.GetCatalog<RaceSettingsCatalog>()!.Description!.RaceModesGlobalSettings.Derby;

    /// <summary>
    /// Adds its own log entry to any from the call, so a missing database is reported here as well.
    /// </summary>
    private static AssistanceSettingsDescription? GetReportedDescription() =>
        GetAssistanceDesctiption() ?? LogMissing("Assistance Desctiption");

    /// <summary>
    /// Returns null typed as the description, so that callers can log and return in one expression.
    /// </summary>
    private static AssistanceSettingsDescription? LogMissing(string what)
    {
        Logger.LogError(Tag, $"Unable to Get {what}");
        return null;
    }

    private static float GetTableValue(List<float>? table, float entryValue)
    {
        // The cast cuts off the fraction: 0.6 gives 2.4 and so entry 2, and only a full 1 reaches
        // entry 4.
        int step = (int)(entryValue * StepsPerLevel);
        // An index beyond the table gives 0, not the last entry: with four entries, level 1 would
        // yield 0.
        return table is not null && step >= 0 && step < table.Count ? table[step] : 0f;
    }
}
