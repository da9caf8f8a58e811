namespace Zorvik.Race.DerbyInternals;

// The steps of a derby are those of every race. It begins without a film: friends don't want to wait.

public sealed class DerbyFirstTimeSequence : GenericFirstTimeSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyIntroSequence : GenericIntroSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyRunSequence : ILapRunSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyFinishSequence : GenericFinishSequence<DerbyMode, RaceModeSettings>;

public sealed class DerbyResetSequence : GenericResetSequence<DerbyMode, RaceModeSettings>;
