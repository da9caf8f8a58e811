using Network;
using SeasonalContent;
using Zorvik.Common.Player;

namespace Zorvik.Kivo.Event;

/// <summary>One phase of a grand prix season or of an event in it, for example the preview or the results.</summary>
public abstract class KivoEventAgent : SeasonalContentAgent;

public sealed class GPEventSeasonAgent : KivoEventAgent;

public sealed class GPEventSpecialAgent : KivoEventAgent;

public abstract class GPEventAgent : KivoEventAgent;

public sealed class GPEventAgentPreview : GPEventAgent;

public sealed class GPEventAgentOngoing : GPEventAgent;

public sealed class GPEventAgentResults : GPEventAgent;

/// <summary>A phase of a part of a grand prix. The game creates no such agents.</summary>
public abstract class GPEventSerieAgent : KivoEventAgent
{
    protected override void Started(
        ISeasonalContentDescription description,
        IPlayerProfile playerProfile,
        ref ProfileUploadFlags uploadFlagsOnPlayer,
        ref ProfileUploadFlags uploadFlagsOnSeasonal,
        ref QuorHttpRestRequestPool? requestPool
    ) => throw new NotImplementedException();

    protected override void Ended(ref ProfileUploadFlags uploadFlagsOnPlayer, ref ProfileUploadFlags uploadFlagsOnSeasonal) =>
        throw new NotImplementedException();
}

public sealed class GPEventSerieAgentPreview : GPEventSerieAgent;

public sealed class GPEventSerieAgentOngoing : GPEventSerieAgent;

public sealed class GPEventSerieAgentResults : GPEventSerieAgent
{
    public void GiveRewardsForTier() => throw new NotImplementedException();
}
