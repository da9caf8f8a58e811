using Zorvik.Ai;
using Zorvik.Ai.Settings;

namespace Zorvik.Kivo.Ai;

/// <summary>The drivers of a race of the series.</summary>
public class KivoAiManager : IAiManager
{
    static KivoAiManager() => UsePvpBrain = true;

    protected override IAiDirector CreateAiDirector() => new KivoAiDirector();

    protected override void FetchAiBehaviours()
    {
    }

    protected override IAiSettingsProvider? GetAiSettingsContainer() => null;
}
