namespace Zorvik.Race.DerbyInternals;

// The generic sequences, bound to this mode. The intro sequence is the countdown. A derby has no cinematic before it.

public sealed class DerbyFirstTimeSequence : GenericFirstTimeSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyIntroSequence : GenericIntroSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyRunSequence : ILapRunSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyFinishSequence : GenericFinishSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyResetSequence : GenericResetSequence<DerbyMode, RaceModeSettings>;
