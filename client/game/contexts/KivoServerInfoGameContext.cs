using System.Collections;
using Zorvik.GameManagement;

namespace Zorvik.Kivo.GameManagement;

/// <summary>Information about the series' servers, which are selected by its network manager.</summary>
public sealed class KivoServerInfoGameContext(GameManager gameManager) : IServerInfoGameContext(gameManager)
{
    public override IEnumerator DetermineTargetServerOperation()
    {
        yield break;
    }
}
