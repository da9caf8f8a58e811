using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

/// <summary>Hears of every failure that the player must see, and leads the way out of it.</summary>
public abstract class IErrorGameContext(GameManager gameManager) : IGameContext(gameManager)
{
    /// <summary>The one error that is shown; without a type when all is well.</summary>
    public NetworkError NetworkError { get; set; } = new();

    public NetworkErrorWeight CurrentErrorWeight =>
        NetworkError.Type == NetworkErrorType.None ? NetworkErrorWeight.None : NetworkError.ErrorWeight;

    /// <param name="replaceIfAny">Takes the place of an error that is shown already.</param>
    public abstract void RaiseError(NetworkErrorType errorType, bool replaceIfAny);
}
