namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A slide show of pages that content has laid out. Some of them can be left out.</summary>
public class SlideShowPrefilled : SlideShow
{
    [Authored] internal UiRect[] m_preFilledPages = [];

    /// <summary>The places of the pages that take part, in order.</summary>
    private List<int> toDisplay = [];

    private UiRect CurrentPage => m_preFilledPages[toDisplay[CurrentSlide]];

    /// <summary>All others take part again. The page in sight has to stay.</summary>
    public void RemoveSlides(List<int> indicesToDisable)
    {
        toDisplay = [.. Enumerable.Range(0, m_preFilledPages.Length).Except(indicesToDisable)];
        InitializeSlideShow(toDisplay.Count);
    }

    public void RemoveSlide(UiRect slide)
    {
        if (toDisplay.Remove(Array.FindIndex(m_preFilledPages, page => page == slide))) InitializeSlideShow(toDisplay.Count);
    }

    public override void Show()
    {
        foreach (UiRect page in m_preFilledPages) page.SceneObject.SetActive(false);
        base.Show();
    }

    public override void InitSlide(int index)
    {
        CurrentPage.SceneObject.SetActive(false);
        base.InitSlide(index);
    }

    public override void SetCurrentSlide()
    {
        if (toDisplay.Count > 0) CurrentPage.SceneObject.SetActive(true);
    }

    protected override void OnWake()
    {
        base.OnWake();
        RemoveSlides([]);
    }
}
