using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows one type of league rewards as thumbnails. If there are too many, they are shown page by page.</summary>
public sealed class LeagueInfosPanelGeneric : Component
{
    private const float FadeSeconds = 0.5f;

    /// <summary>The localizing component of each label in <see cref="_plainTexts"/>, or null.</summary>
    [Authored]
    internal LocalizedRichText?[] _displayLabels = [];

    [Authored]
    internal Label?[] _plainTexts = [];

    [Authored]
    internal UiRect _parentContainer = null!;

    /// <summary>Shown if there are no rewards.</summary>
    [Authored]
    internal UiRect? _emptyDisplayer;

    /// <summary>Thumbnails per page. Below 1 all are on one page.</summary>
    [Authored]
    internal int _maxSlots = -1;

    /// <summary>Whether each thumbnail slides through its own pictures, instead of the thumbnails being shown page by page.</summary>
    [Authored]
    internal bool _defilingDisplay;

    private readonly List<LeagueInfosThumbnail> _instantiated = [];
    private int _firstDisplayIndex;
    private bool _needDefile;
    private float _width;
    private ClipPlayer? _animation;
    private Listeners<Action<int>> _thumbChangedTrigger;

    /// <summary>Raised with the index of the new picture, or of the first thumbnail on the new page.</summary>
    public event Action<int> ThumbChangedTrigger
    {
        add => _thumbChangedTrigger.Add(value);
        remove => _thumbChangedTrigger.Remove(value);
    }

    /// <summary>Sets a text that isn't localized.</summary>
    public void SetText(int index, string fillText)
    {
        if (FindText(index) is not { } text)
            return;
        if (FindLabel(index) is { } label)
            label.Enabled = false;
        text.Text = fillText;
    }

    /// <param name="reservedStrings">Placeholder that is replaced by the text.</param>
    public void SetText(int index, string fillText, string reservedStrings)
    {
        if (FindLabel(index) is not { } label)
            return;
        label.AddReplacementString(reservedStrings, fillText);
        if (FindText(index) is { } text)
            text.Enabled = true;
    }

    // An index below 0 stands for the last thumbnail.

    public void SetSlotText(int indexThumb, string fillText, int indexSubText) =>
        FindThumbnail(indexThumb)?.SetSubText(fillText, indexSubText);

    public void SetImage(int index, Sprite? sprite) => FindThumbnail(index)?.SetImage(sprite);

    public void AddImage(int index, Sprite? sprite) => FindThumbnail(index)?.AddImage(sprite);

    public void AddRawImage(int index, Texture? texture) => FindThumbnail(index)?.AddImage(texture);

    public bool CanAddImage(int index) => FindThumbnail(index)?.CanAddImage() == true;

    public void AddSlot(LeagueInfosThumbnail content)
    {
        int index = _instantiated.Count;
        LeagueInfosThumbnail added = Clone(content, _parentContainer);
        added.SceneObject.SetActive(true);
        _instantiated.Add(added);
        if (_defilingDisplay)
            _needDefile = index >= _maxSlots;
        else if (_maxSlots <= 0)
            _needDefile = false;
        else if (index >= _maxSlots)
        {
            // The first thumbnail that doesn't fit starts the paging.
            if (index == _maxSlots)
                ShowPage(0, fadesIn: false);
            _needDefile = true;
            added.SceneObject.SetActive(false);
        }
        _width = _parentContainer.Size.X;
        if (_needDefile)
            added.ThumbChangedTrigger += OnThumbChanged;
    }

    public void ShowState(AnimationClip clip)
    {
        if (_animation == null)
            _animation = GetComponent<ClipPlayer>();
        if (_animation == null)
            return;
        _animation.Stop();
        if (_animation[clip.Name] is null)
            _animation.AddClip(clip, clip.Name);
        _animation.Play(clip.Name);
    }

    public void DisplayEmptySlot(bool empty)
    {
        if (_emptyDisplayer != null)
            _emptyDisplayer.SceneObject.SetActive(empty);
        _parentContainer.SceneObject.SetActive(!empty);
        foreach (LocalizedRichText? label in _displayLabels)
            if (label != null)
                label.Enabled = !empty;
    }

    public void ClearPanel()
    {
        foreach (LeagueInfosThumbnail thumbnail in _instantiated)
        {
            if (thumbnail == null)
                continue;
            thumbnail.ThumbChangedTrigger -= OnThumbChanged;
            Destroy(thumbnail.SceneObject);
        }
        _instantiated.Clear();
        _firstDisplayIndex = 0;
        _needDefile = false;
    }

    /// <summary>Advances the animation by one frame.</summary>
    public void Defile(float a_deltaTime)
    {
        // A thumbnail may change the page during the loop. This doesn't modify the list.
        for (int i = 0; _needDefile && i < _instantiated.Count; i++)
            _instantiated[i].Defile(a_deltaTime, _width);
    }

    public void ResetDefile()
    {
        foreach (LeagueInfosThumbnail thumbnail in _instantiated)
            thumbnail.ResetDefile();
    }

    /// <summary>Shows the next page. The last one is followed by the first.</summary>
    public void SwitchDisplay()
    {
        if (_maxSlots <= 0 || _instantiated.Count == 0)
            return;
        _instantiated[_firstDisplayIndex].OnFadeOut -= SwitchDisplay;
        int end = Math.Min(_instantiated.Count, _firstDisplayIndex + _maxSlots);
        for (int i = _firstDisplayIndex; i < end; i++)
            _instantiated[i].SceneObject.SetActive(false);
        ShowPage(end % _instantiated.Count, fadesIn: true);
        OnThumbChanged(_firstDisplayIndex);
    }

    public void OnThumbChanged(int page) => _thumbChangedTrigger.Alive?.Invoke(page);

    protected override void OnDestroy()
    {
        _instantiated.Clear();
        _animation = null;
        _thumbChangedTrigger = default;
    }

    /// <summary>Shows a page. After its display time, the page fades out and the next page follows.</summary>
    private void ShowPage(int first, bool fadesIn)
    {
        _firstDisplayIndex = first;
        for (int i = first; i < Math.Min(_instantiated.Count, first + _maxSlots); i++)
        {
            LeagueInfosThumbnail thumbnail = _instantiated[i];
            thumbnail.SceneObject.SetActive(true);
            if (fadesIn)
                thumbnail.FadeIn(FadeSeconds);
            thumbnail.ResetDisplayTime();
            thumbnail.SetFadeOutTime(FadeSeconds);
        }
        _instantiated[first].OnFadeOut += SwitchDisplay;
    }

    private int Count(int index) => index < 0 ? _instantiated.Count - 1 : index;

    private LeagueInfosThumbnail? FindThumbnail(int index) => _instantiated.ElementAtOrDefault(Count(index));

    private LocalizedRichText? FindLabel(int index) =>
        _displayLabels.ElementAtOrDefault(Count(index)) is { } label && label != null ? label : null;

    private Label? FindText(int index) => _plainTexts.ElementAtOrDefault(Count(index)) is { } text && text != null ? text : null;
}
