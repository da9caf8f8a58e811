using Zorvik.Serialization;

namespace Social;

/// <summary>Players who invite a friend get a reward when the friend reaches one of these levels.</summary>
public sealed class GodFathersSettings
{
    public static readonly IReadOnlyDictionary<SponsorshipSteps, SocialActionType> SocialActionTypeByStep = new Dictionary<
        SponsorshipSteps,
        SocialActionType
    >
    {
        [SponsorshipSteps.GodfatherFirstConnection] = SocialActionType.GodfatherFirstConnection,
        [SponsorshipSteps.GodfatherLevelUp] = SocialActionType.GodfatherLevelUp,
    };

    [DtdSerializeField]
    internal List<SponsorshipStepContainer> _stepsByLevel = [];

    public enum SponsorshipSteps
    {
        None = 0,
        GodfatherLevelUp = 1,
        GodfatherFirstConnection = 2,
    }

    public sealed class SponsorshipStepContainer
    {
        [DtdSerializeField]
        internal int _level = -1;

        [DtdSerializeField]
        internal SponsorshipSteps _step;

        public SponsorshipStepContainer() { }

        public SponsorshipStepContainer(int level, SponsorshipSteps step) => (_level, _step) = (level, step);

        public int Level => _level;
        public SponsorshipSteps Step => _step;
    }

    public List<SponsorshipStepContainer> StepsByLevel => _stepsByLevel;

    /// <summary>Returns the action to reward when an invited player reaches this level, or 0 if there is none.</summary>
    public SocialActionType RetrieveSponsorshipStepByLevel(int level) =>
        _stepsByLevel.Find(entry => entry.Level == level) is { } found ? SocialActionTypeByStep.GetValueOrDefault(found.Step) : 0;
}
