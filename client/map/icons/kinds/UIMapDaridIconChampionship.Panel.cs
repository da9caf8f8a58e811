namespace Zorvik.UI;

// Fades parts of the icon in and out when its info panel expands or collapses.
public partial class UIMapDaridIconChampionship
{
    private readonly InterpolationTimer _closeFadeGroupFader = new();

    public override bool AnimExpand()
    {
        bool isExpanding = false;
        if (!_openMenuMode)
        {
            isExpanding = base.AnimExpand();
            ShowCloseFadeGroup(false);
        }
        FadeComplete(fadeIn: true);
        return isExpanding;
    }

    public override bool AnimCollapse()
    {
        bool isCollapsing = base.AnimCollapse();
        if (!_openMenuMode)
            ShowCloseFadeGroup(true);
        FadeComplete(fadeIn: false);
        return isCollapsing;
    }

    public override void SetOpenMenuMode(bool enable)
    {
        base.SetOpenMenuMode(enable);
        if (enable)
            ShowCloseFadeGroup(false);
        else
            ShowCloseFadeGroupIfCollapsedOrCollapsing();
    }

    public void ShowCloseFadeGroupIfCollapsedOrCollapsing()
    {
        if (!IsInfoPanelAnimatorAvailable() || IsInfoPanelAnimCollapsingOrCollapsed())
            ShowCloseFadeGroup(true);
    }

    public override void NotifyTextFade(bool fadeIn)
    {
        if (!fadeIn && _closeFadeGroup.Alive is { Alpha: < 1f } && !_closeFadeGroupFader.IsFadingIn())
            ShowCloseFadeGroup(true);
    }

    public virtual void ShowCloseFadeGroup(bool enable)
    {
        if (_closeFadeGroup.Alive is not { } group)
            return;
        if (enable)
        {
            _closeFadeGroupFader.ForceValueBegin();
            _closeFadeGroupFader.Start(_closeFadeGroupFadeDuration, way: true);
        }
        else if (group.Alpha > 0f || _closeFadeGroupFader.IsFadingIn())
            _closeFadeGroupFader.Start(_closeFadeGroupFadeDuration, way: false);
    }

    protected override void Update()
    {
        if (_closeFadeGroupFader.IsActive() && _closeFadeGroup.Alive is { } group)
        {
            _closeFadeGroupFader.Update();
            group.Alpha = _closeFadeGroupFader.GetValue();
        }
        base.Update();
    }

    private void FadeComplete(bool fadeIn)
    {
        if (!_useCompleteFader || _soloCompleteFader.Alive is not { } fader)
            return;
        fader.SceneObject.SetActive(true);
        if (fadeIn)
            fader.FadeIn();
        else
            fader.FadeOut();
    }
}
