using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.UI;

/// <summary>A popup that reveals the rewards that the player has just won.</summary>
public abstract class IRewardFeedback : PopupWidget
{
    protected Action? _callback;

    private Listeners<Action> _revealedTrigger;

    /// <summary>Raised when a reward is completely revealed.</summary>
    public event Action RevealedTrigger
    {
        add => _revealedTrigger.Add(value);
        remove => _revealedTrigger.Remove(value);
    }

    public bool IsActive => _modalPanel != null && _modalPanel.ActiveInHierarchy;

    /// <summary>Whether there are rewards left to reveal.</summary>
    public abstract bool HasReward { get; }

    // Bound to clips and buttons.

    public virtual void OnRevealedItem() => _revealedTrigger.Alive?.Invoke();

    public virtual void OnClose()
    {
        Hide();
        _callback.Alive?.Invoke();
    }

    public abstract void OnEquipClick();

    /// <summary>Closes the popup if that is already possible.</summary>
    public override void OnBack() => KivoRewardFeedbackManager.TryGetInstance?.OnCloseClick();

    protected override void OnDestroy()
    {
        _callback = null;
        _revealedTrigger = default;
        base.OnDestroy();
    }
}
