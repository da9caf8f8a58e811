/*
 * Puts the player in the car that the current season prescribes. OverridePlayerCarSuccess reads
 * the season's restriction and takes one of two ways: a forced car, whose model comes from the
 * restriction itself, or the model that is saved in the player's season profile. Both ways end in
 * TryApplyLoanCar, which sets the override on the player's car or cancels it.
 */
using SeasonalContent;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;

// Some seasons prescribe the car. It is lent to the player for the race.
public sealed partial class GPEventManager
{
    public override bool OverridePlayerCarSuccess()
    {
        if (!base.OverridePlayerCarSuccess())
            return false;
        int id = GetCurSeasonID();
        if (DatabaseManager.Instance.GetCatalog<SeasonalContentCatalog>() is null)
            return Abort("Database Manager has no Seasonal Content Catalog");
        if (GetCurSeasonDescription() is not { } season)
            return Abort($"the GP Event Season Profile for {id} can not be found");
        // Players drive their current car unless the season restricts the choice.
        if (season.Restriction is not { } rules || !(rules.ApplyForcedCarUID || rules.ApplyCarsUIDs))
            return true;
        if (KivoPlayerProfile.Current is not { } player || DatabaseManager.Instance.GetCatalog<KivoDataCatalog>() is not { } series)
            return Abort("data couldn't be loaded");
        // A forced car wins if both rules are set; the model saved in the season profile is then
        // not read.
        if (rules.ApplyForcedCarUID)
            return ApplyForcedCar(player.Car, series, rules);
        if (GetCurrentEventSeasonProfile() is not { } entered)
            return Abort("season profile is null");
        return entered.TryGetSavedModelDescription(out int model)
            && TryApplyLoanCar(player.Car, series, model, KivoPlayerInfoManager.GetSeasonYear());
    }

    private static bool ApplyForcedCar(KivoPlayerCar car, KivoDataCatalog series, GPEventSeasonRestriction rules)
    {
        if (DatabaseManager.Instance.GetCatalog<Catalog>() is not { } cars)
        {
            LogError("Vehicles catalog is null.");
            return false;
        }
        // A forced year of 2020 is used as it is; 0 or less falls back to GetSeasonYear().
        int year = rules.ForcedSeasonYear > 0 ? rules.ForcedSeasonYear : KivoPlayerInfoManager.GetSeasonYear();
        if (
            !GPEventSeasonProfile.TryGetModel(cars, rules.ForcedCarUID, nameof(GPEventManager), out int model)
            || !TryApplyLoanCar(car, series, model, year)
        )
            return false;
        // Comes after the loan has succeeded, so that an unknown car leaves the season year and
        // the stats binding as they were. Passes on the configured year, even if it is 0, and not
        // the fallback.
        KivoPlayerInfoManager.TryGetInstance?.OverrideSeasonYear(rules.ForcedSeasonYear);
        if (series.GetKivoSeasonData(year) is { UseCustomPerformanceStatsBindings: true } season)
            RnDHelpers.CustomPerformanceStatsBindingID = season.CustomPerformanceStatsBindingsId;
        return true;
    }

    /// <param name="year">The season of the racing series in which the car was driven.</param>
    private static bool TryApplyLoanCar(KivoPlayerCar car, KivoDataCatalog series, int model, int year)
    {
        // A model is known only if a team has it in this very year, so the same model can fail
        // with another year. The override is then cancelled, so that a car lent earlier doesn't
        // stay.
        bool isKnown = series.GetTeamByModelDescUID(model, year) is not null;
        if (isKnown)
            car.OverrideCarModelDescriptionUID(model);
        else
            car.CancelOverriddenCar();
        return isKnown;
    }
}
