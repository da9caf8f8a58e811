namespace Zorvik.Race.TimeAttackInternals;

// The generic sequences for time attacks. The intro is only a countdown, without a cinematic.

public sealed class TimeAttackFirstTimeSequence : GenericFirstTimeSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackIntroSequence : GenericIntroSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackRunSequence : ILapRunSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackFinishSequence : GenericFinishSequence<TimeAttackMode, RaceModeSettings>;

public sealed class TimeAttackResetSequence : GenericResetSequence<TimeAttackMode, RaceModeSettings>;
