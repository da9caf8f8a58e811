using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Allows cancelling the requests for a player's picture.</summary>
public sealed class LoadPortraitRequestEmitter : IHttpRequestEmitter
{
    private bool _canPerform = true;

    public bool CanPerformRequest(HttpRequest request) => _canPerform;

    public void Cancel() => _canPerform = false;
}
