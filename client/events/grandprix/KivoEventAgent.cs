using SeasonalContent;

namespace Zorvik.Kivo.Event;

/// <summary>A phase of a season of grands prix, or of one of them.</summary>
public abstract class KivoEventAgent : SeasonalContentAgent;

public sealed class GPEventSeasonAgent : KivoEventAgent;

public sealed class GPEventSpecialAgent : KivoEventAgent;

public abstract class GPEventAgent : KivoEventAgent;

public sealed class GPEventAgentPreview : GPEventAgent;

public sealed class GPEventAgentOngoing : GPEventAgent;

public sealed class GPEventAgentResults : GPEventAgent;
