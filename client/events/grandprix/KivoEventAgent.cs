using SeasonalContent;

namespace Zorvik.Kivo.Event;

/// <summary>A phase of a season of grands prix, or of one of them.</summary>
public abstract class KivoEventAgent : SeasonalContentAgent;

public sealed class GPEventSeasonAgent : KivoEventAgent;

public abstract class GPEventAgent : KivoEventAgent;

public sealed class GPEventAgentPreview : GPEventAgent;

public sealed class GPEventAgentOngoing : GPEventAgent;

public sealed class GPEventAgentResults : GPEventAgent;

internal static class PhaseAgents
{
    /// <summary>Each phase has one.</summary>
    public static List<SeasonalContentAgent> Choose(SeasonalContentPhase phase, KivoEventAgent preview, KivoEventAgent ongoing, KivoEventAgent results)
    {
        switch (phase)
        {
            case SeasonalContentPhase.Preview: return [preview];
            case SeasonalContentPhase.Ongoing: return [ongoing];
            case SeasonalContentPhase.Results: return [results];
            default:
                Logger.LogError(nameof(KivoEventAgent), $"Unknown phase {phase}");
                return [];
        }
    }
}
