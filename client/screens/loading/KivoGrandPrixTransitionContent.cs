using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>On the way to a session of a grand prix.</summary>
public sealed class KivoGrandPrixTransitionContent : KivoTrackSpecificTransitionContent
{
    [Authored(Optional = true)] internal LoadingScreenPlayerPresentation? _playerPresenter;

    public override void Initialize()
    {
        base.Initialize();
        if (_playerPresenter != null && GameManager.Instance.PlayerProfile is KivoPlayerProfile player)
            _playerPresenter!.Initialize(player);
    }
}
