namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A slide show of pages that already exist in the scene. Pages can be removed from it.</summary>
public class SlideShowPrefilled : SlideShow
{
    [Authored]
    internal UiRect[] m_preFilledPages = [];

    /// <summary>Indexes of the remaining pages.</summary>
    private List<int> toDisplay = [];

    private UiRect CurrentPage => m_preFilledPages[toDisplay[CurrentSlide]];

    /// <summary>Removes these pages and restores all others. The current page must not be removed.</summary>
    public void RemoveSlides(List<int> indicesToDisable)
    {
        toDisplay = [.. Enumerable.Range(0, m_preFilledPages.Length).Except(indicesToDisable)];
        InitializeSlideShow(toDisplay.Count);
    }

    public void RemoveSlide(UiRect slide)
    {
        if (toDisplay.Remove(Array.FindIndex(m_preFilledPages, page => page == slide)))
            InitializeSlideShow(toDisplay.Count);
    }

    public override void Show()
    {
        foreach (UiRect page in m_preFilledPages)
            page.SceneObject.SetActive(false);
        base.Show();
    }

    public override void InitSlide(int index)
    {
        CurrentPage.SceneObject.SetActive(false);
        base.InitSlide(index);
    }

    public override void SetCurrentSlide()
    {
        if (toDisplay.Count > 0)
            CurrentPage.SceneObject.SetActive(true);
    }

    protected override void OnWake()
    {
        base.OnWake();
        RemoveSlides([]);
    }
}
