namespace Zorvik.Race.DerbyInternals;

// The generic sequences, bound to this mode. A derby starts without an intro cinematic.

public sealed class DerbyFirstTimeSequence : GenericFirstTimeSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyIntroSequence : GenericIntroSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyRunSequence : ILapRunSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyFinishSequence : GenericFinishSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyResetSequence : GenericResetSequence<DerbyMode, RaceModeSettings>;
