/*
 * Binds the shared race sequences to GrandPrixRaceMode and RaceModeSettings by type arguments
 * alone. The classes have no members of their own, so each behaves as its base type does, and
 * behaviour meant only for grands prix can be added here as overrides.
 */
namespace Zorvik.Kivo.Race.GrandPrixInternals;

// The generic sequences, bound to this mode.

public sealed class GrandPrixCinematicIntroSequence : GenericCinematicIntroSequence<GrandPrixRaceMode, RaceModeSettings>;

public sealed class GrandPrixFirstTimeSequence : GenericFirstTimeSequence<GrandPrixRaceMode, RaceModeSettings>;

public sealed class GrandPrixIntroSequence : KivoIntroSequence<GrandPrixRaceMode, RaceModeSettings>;

public sealed class GrandPrixRunSequence : ILapRunSequence<GrandPrixRaceMode, RaceModeSettings>;

public sealed class GrandPrixFinishSequence : KivoFinishSequence<GrandPrixRaceMode, RaceModeSettings>;

public sealed class GrandPrixReplaySequence : GenericReplaySequence<GrandPrixRaceMode, RaceModeSettings>;

public sealed class GrandPrixResetSequence : GenericResetSequence<GrandPrixRaceMode, RaceModeSettings>;
