/*
 * Drives the details panel through animator triggers. The expand and collapse methods first ask
 * IsPanelIn for the current state, so that a transition already under way is not triggered again,
 * and return whether they sent a trigger. Going out of the screen sends the exit trigger, and
 * coming back expands the panel if the expand animator allows it.
 */
namespace Zorvik.UI;

// The panel with details about a place. Its animator handles the transitions between the states.
public partial class UIMapDaridIcon
{
    private const string Expanding = "SuperDaridIcon_Expanding";
    private const string Expanded = "SuperDaridIcon_Expanded";
    private const string Collapsing = "SuperDaridIcon_Collapsing";
    private const string Collapsed = "SuperDaridIcon_Collapsed";

    public bool IsInfoPanelAnimatorAvailable() => InfoPanelAnimatorDelayer is not null;

    public bool IsInfoPanelAnimExpandingOrExpanded() => IsPanelIn(Expanding) || IsPanelIn(Expanded);

    public bool IsInfoPanelAnimCollapsingOrCollapsed() => IsPanelIn(Collapsing) || IsPanelIn(Collapsed);

    public bool AnimExpandIfNeeded() => ExpandAnimator?.IsAnimCanBeExpanded() == true && AnimExpand();

    public override bool AnimExpand()
    {
        // The availability test must come first, because the state query after it dereferences the
        // delayer.
        if (!IsInfoPanelAnimatorAvailable() || IsInOutScreenMode() || IsInfoPanelAnimExpandingOrExpanded())
            return false;
        InfoPanelAnimatorDelayer!.SetTrigger("Expand");
        return true;
    }

    public override bool AnimCollapse()
    {
        if (!IsInfoPanelAnimatorAvailable() || IsInfoPanelAnimCollapsingOrCollapsed())
            return false;
        InfoPanelAnimatorDelayer!.SetTrigger("Collapse");
        return true;
    }

    public void AnimForceExpand() => InfoPanelAnimatorDelayer?.SetTrigger("ForceExpand");

    public void AnimExit()
    {
        if (IsInfoPanelAnimatorAvailable() && !IsPanelIn(Collapsed))
            InfoPanelAnimatorDelayer!.SetTrigger("Exit");
    }

    protected override void OnOutScreenEnter()
    {
        base.OnOutScreenEnter();
        AnimExit();
    }

    protected override void OnOutScreenLeave()
    {
        AnimExpandIfNeeded();
        base.OnOutScreenLeave();
    }

    /// <summary>
    /// A missing or uninitialised animator matches no state. AnimExpand and AnimCollapse then do
    /// not count the panel as already there and still send their trigger.
    /// </summary>
    private bool IsPanelIn(string state) =>
        InfoPanelAnimatorDelayer!.Animator is { IsInitialized: true } animator
        && animator.GetCurrentState(0).NameHash == Animator.HashOf(state);
}
