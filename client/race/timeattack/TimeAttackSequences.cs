namespace Zorvik.Race.TimeAttackInternals;

// The steps of a drive against the clock. They are those of every race, without a film.

public sealed class TimeAttackFirstTimeSequence : GenericFirstTimeSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackIntroSequence : GenericIntroSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackRunSequence : ILapRunSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackFinishSequence : GenericFinishSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackResetSequence : GenericResetSequence<TimeAttackMode, RaceModeSettings>;
