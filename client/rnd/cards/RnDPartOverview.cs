/*
 * Fills a large card with one part and hands later calls on to its front side. Init takes a part
 * with its level and counts, while SetFront and SetBack need only a description. Each side is
 * cloned from its template on first need and then reused. SetCommon adds the icons and rarity
 * colours, and Init ends by placing the card at its start position, from which the other half of
 * the class moves it. Calls that animate or override the front do nothing until a front exists.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>A large card that shows a part. It can fly to its place on the screen.</summary>
public sealed partial class RnDPartOverview : RnDUIComponent
{
    /// <summary>The name by which animation clips find the front of the card.</summary>
    internal const string FrontName = "FrontSide";

    /// <summary>
    /// Passed to Init in place of a count. It is negative because 0 can be a real number of copies.
    /// </summary>
    private const int NoOverride = -1;

    [Authored]
    internal Image? _icon;

    [Authored]
    internal Image[] _toColorByRarity = [];

    // The two sides, created when they are first needed.
    [Authored]
    internal PartBackDisplayer? _backLayerTemplate;

    [Authored]
    internal PartFrontDisplayer? _frontLayerTemplate;

    [Authored]
    internal Transform? _backContainer;

    [Authored]
    internal Transform? _frontContainer;

    [Authored]
    internal bool _displayBack;

    [Authored]
    internal bool _displayFront = true;

    [Authored]
    internal bool _displayProgress;

    // Icons by stat and by category.
    [Authored]
    internal List<Sprite?> _iconStats = [];

    [Authored]
    internal List<Sprite?> _categoryIcons = [];

    /// <summary>Icons for legendary parts with several stats. They replace the usual icon.</summary>
    [Authored]
    internal Image[] _legendaryPartIcons = [];

    [Authored]
    internal SceneObject? _defaultStatLayer;

    [Authored]
    internal SceneObject? _dualStatLegendaryLayer;

    private PartBackDisplayer? _backLayer;
    private PartFrontDisplayer? _frontLayer;
    /// <summary>
    /// Set only by Init. After SetFront it still holds the part of the last Init, or null.
    /// </summary>
    private PerformancePart? _part;

    public PartFrontDisplayer? Front => _frontLayer;

    public void Init(PerformancePart part, int levelOffset, int overridePartCount, int slotID, int overrideRequiredPartCount)
    {
        // A part without a description leaves the card as it was, including _part.
        if (part.Description is not { } description)
            return;
        _part = part;
        if (_displayFront && MakeFront() is { } front)
            front.Init(part, _displayProgress, levelOffset, overridePartCount, overrideRequiredPartCount);
        // Init refreshes the back but doesn't create it; SetBack does that, so it must have run
        // once before.
        if (_displayBack && _backLayer is not null)
            SetBack(description);
        // Comes after both sides, because it can only colour sides that already exist.
        SetCommon(description);
        // The slot is an index into _startPositions. With an index past the end, the card stays
        // where it is.
        WaitAtStart(slotID);
    }

    /// <summary>Shows a part that the player doesn't have yet.</summary>
    public void SetFront(PerformancePartDescription description)
    {
        MakeFront()?.Init(description, displayProgress: false);
        SetCommon(description);
    }

    public void SetBack(PerformancePartDescription description)
    {
        if (_backLayer is null && _backLayerTemplate != null && _backContainer != null)
            _backLayer = Clone(_backLayerTemplate, _backContainer);
        _backLayer?.Init(description);
    }

    public void OverridePartNumber(int count, bool forceShowNumber) => _frontLayer?.OverridePartNumber(count, forceShowNumber);

    public void DisplayAsNew(bool isNew) => _frontLayer?.DisplayNewFeedback(isNew);

    public void AnimateBarProgress() => _frontLayer?.AnimateBarProgress();

    public void PlayLvlUpCallback() => _frontLayer?.PlayLvlUpCallback();

    /// <summary>Counts up to the number of copies that the player has.</summary>
    public void AnimatePartCountUp() => AnimatePartCountUp(_part?.PartCount ?? 0, loop: false);

    public void AnimatePartCountUp(int count, bool loop)
    {
        // The count is dropped, not postponed, if the front is missing or inactive in the
        // hierarchy.
        if (_frontLayer is { SceneObject.ActiveInHierarchy: true } front)
            front.AnimatePartCountUp(count, loop);
    }

    private PartFrontDisplayer? MakeFront()
    {
        // Returns the existing front, or null if there is none and the template or container isn't
        // set.
        if (_frontLayer is not null || _frontLayerTemplate == null || _frontContainer == null)
            return _frontLayer;
        _frontLayer = Clone(_frontLayerTemplate, _frontContainer);
        _frontLayer.Name = FrontName;
        _frontLayer.SceneObject.SetActive(true);
        return _frontLayer;
    }

    private void SetCommon(PerformancePartDescription description)
    {
        // A legendary part with two stats shows the dual layer with one icon for each stat; with
        // one stat it shows the default layer, like any other rarity.
        bool hasMany = description.IsLegendary && description.PerformanceStats.GetStatCount() > 1;
        if (_dualStatLegendaryLayer != null)
            _dualStatLegendaryLayer.SetActive(hasMany);
        if (_defaultStatLayer != null)
            _defaultStatLayer.SetActive(!hasMany);
        if (hasMany)
        {
            ShowStatIcons(description);
        }
        else if (_icon != null)
        {
            // Falls back to the category's icon if there is no icon cache or it has no image. If
            // the list is too short for the category, the sprite becomes null.
            _icon.Sprite = RnDIconCache.TryGetInstance?.GetPerformancePartIcon(description.SpriteBundlePath)
                ?? _categoryIcons.ElementAtOrDefault((int)description.Category);
        }
        // Without a palette the icons are already set, but all colours stay unchanged.
        if (_palette is not { } colors)
            return;
        Color color = colors.GetRarityColor(description.Rarity);
        foreach (Image image in _toColorByRarity)
            image.Color = color;
        _frontLayer?.InitColors(color);
        _backLayer?.InitColors(color);
    }

    private void ShowStatIcons(PerformancePartDescription description)
    {
        // Counts filled icons, not stats, so the icons fill without gaps: if only the first and
        // fourth stats are positive, they go to icons 0 and 1. Further stats are left out once the
        // icons run out.
        int shown = 0;
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= RnDPerformanceStat.Handling; stat++)
            if (description.PerformanceStats.GetStat(stat) > 0 && shown < _legendaryPartIcons.Length)
                _legendaryPartIcons[shown++].Sprite = _iconStats.ElementAtOrDefault((int)stat);
    }
}
