using System.Collections;
using Zorvik.GameManagement;

namespace Zorvik.Kivo.GameManagement;

/// <summary>The series' servers are chosen by its network manager.</summary>
public sealed class KivoServerInfoGameContext(GameManager gameManager) : IServerInfoGameContext(gameManager)
{
    public override IEnumerator DetermineTargetServerOperation()
    {
        yield break;
    }
}
