/*
 * Binds each file category of the races catalog to the catalog methods that handle its records.
 * Every binder gets three delegates: one lists the stored records, one stores a record and one
 * removes a record by id. Storing goes through the _Set methods, so a record whose id is already
 * known is replaced, where the Add methods would throw.
 */
namespace Zorvik.Kivo.Catalogs;

/// <summary>Reads tracks, races and events from their files.</summary>
public sealed class KivoRacesCatalogBuilder : ICatalogBuilder<KivoRacesCatalog, KivoRacesCatalogBuilder>
{
    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        // Another kind of catalog causes an InvalidCastException here, before any handler is
        // added.
        var own = (KivoRacesCatalog)catalog;
        handlers.Add(
            IFileCategory.KivoTrack,
            new CatalogBuilderGenericFileBinder<KivoRacesCatalog, KivoTrack>(() => own.Tracks.Values, own._SetTrack, own.RemoveTrack)
        );
        handlers.Add(
            IFileCategory.KivoRace,
            new CatalogBuilderGenericFileBinder<KivoRacesCatalog, KivoRace>(() => own.Races.Values, own._SetRace, own.RemoveRace)
        );
        handlers.Add(
            IFileCategory.KivoRaceEvent,
            new CatalogBuilderGenericFileBinder<KivoRacesCatalog, KivoRaceEvent>(
                () => own.RaceEvents.Values,
                own._SetRaceEvent,
                own.RemoveRaceEvent
            )
        );
        // The configuration is one object and not a dictionary, so the first delegate wraps it in
        // a one-element collection.
        handlers.Add(
            IFileCategory.KivoRacesConfiguration,
            new CatalogBuilderGenericFileBinder<KivoRacesCatalog, KivoRacesConfiguration>(
                () => [own.RacesConfiguration!],
                own._SetRacesConfiguration,
                own.ResetRacesConfiguration
            )
        );
        handlers.Add(
            IFileCategory.GPEventSessionDescription,
            new CatalogBuilderGenericFileBinder<KivoRacesCatalog, GPEventSessionDescription>(
                () => own.GPEventSessions.Values,
                own._SetGPEventSessionDescription,
                own.RemoveGPEventSessionDescription
            )
        );
    }
}
