using System.Collections;
using Zorvik.GameManagement;

namespace Zorvik.Kivo.GameManagement;

/// <summary>Information about the game's servers. The network manager decides which one is used.</summary>
public sealed class KivoServerInfoGameContext(GameManager gameManager) : IServerInfoGameContext(gameManager)
{
    public override IEnumerator DetermineTargetServerOperation()
    {
        yield break;
    }
}
