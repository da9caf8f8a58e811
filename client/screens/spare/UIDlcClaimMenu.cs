using Zorvik.DLC;

namespace Zorvik.UI;

/// <summary>Lets the player claim new downloadable content, one item after the other.</summary>
public sealed class UIDlcClaimMenu : IMenu
{
    /// <summary>
    /// The list of <see cref="DlcManager"/> itself, not a copy. <see cref="DlcManager.SaveClaimedDlcs"/> removes the claimed items from it.
    /// </summary>
    private List<string> _unclaimedDlcs = [];
    private readonly HashSet<string> _shown = [];
    private string _currentDlc = "";

    /// <summary>Selects the next item. Returns false if there is none.</summary>
    public bool TryPickNextDlc()
    {
        if (_unclaimedDlcs.Find(id => !_shown.Contains(id)) is not { } next)
            return false;
        _currentDlc = next;
        _shown.Add(next);
        return true;
    }

    // Bound to the buttons.

    public void OnClaimDlc()
    {
        if (_currentDlc.Length > 0)
            DlcManager.Instance.ClaimDlc(_currentDlc);
    }

    public void OnFinish() => DlcManager.Instance.SaveClaimedDlcs();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (DlcManager.TryGetInstance is { } contents)
            _unclaimedDlcs = contents.GetUnclaimedDlcs();
    }

    protected override void OnDestroy()
    {
        _unclaimedDlcs = [];
        base.OnDestroy();
    }
}
