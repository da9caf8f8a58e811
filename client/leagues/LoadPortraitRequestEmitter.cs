using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Stands for one wish to see a player's picture. Once it is cancelled, nothing more is sent for it.</summary>
public sealed class LoadPortraitRequestEmitter : IHttpRequestEmitter
{
    private bool _canPerform = true;

    public bool CanPerformRequest(HttpRequest request) => _canPerform;

    public void Cancel() => _canPerform = false;
}
