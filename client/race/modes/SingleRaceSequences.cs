namespace Zorvik.Kivo.Race.SingleInternals;

// The generic sequences, bound to this mode.

public sealed class SingleCinematicIntroSequence : GenericCinematicIntroSequence<SingleRaceMode, RaceModeSettings>;

public sealed class SingleFirstTimeSequence : GenericFirstTimeSequence<SingleRaceMode, RaceModeSettings>;

public sealed class SingleIntroSequence : KivoIntroSequence<SingleRaceMode, RaceModeSettings>;

public sealed class SingleRunSequence : ILapRunSequence<SingleRaceMode, RaceModeSettings>;

public sealed class SingleFinishSequence : GenericFinishSequence<SingleRaceMode, RaceModeSettings>;

public sealed class SingleReplaySequence : GenericReplaySequence<SingleRaceMode, RaceModeSettings>;

public sealed class SingleResetSequence : GenericResetSequence<SingleRaceMode, RaceModeSettings>;
