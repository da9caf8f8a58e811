/*
 * Fills the slide's panels and loads their track and cosmetic pictures. Templates are cloned into
 * a panel as thumbnails, and the pictures follow from routines. Tracks and cosmetic items have a
 * chain each, in which one picture loads at a time and the routine's field is non-null until that
 * load ends. Track slots have to be added before their pictures arrive, because AddImage ignores a
 * thumbnail that doesn't exist. StopLoading ends the loads and deletes the resources that both
 * chains collect.
 */
using System.Collections;
using Zorvik.AsyncResources;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.MainMenu.UI;

// The panels of the slide. Pictures are loaded one after the other.
public sealed partial class LeagueInfosSlide
{
    // Keeps the pictures loaded while they are shown.
    private readonly List<ResourceData> _trackPreviewResourceData = [];
    private readonly List<ResourceData> _custoAssetBundleRefs = [];

    /// <summary>
    /// Paths not yet loaded. LoadNextCustoPreview removes them from the front, so SetCustoPanel
    /// stores a copy and the caller's list stays whole.
    /// </summary>
    private List<ResourcePath> _custoPreviews = [];
    /// <summary>
    /// Doubles as a lock: while it is set, AddTrackThumb starts a waiting routine instead of a
    /// second load.
    /// </summary>
    private Routine? _trackPreviewLoadingRoutine;
    private Routine? _custoPreviewLoadingRoutine;
    private string _trackText = "";
    private int _trackChild;

    /// <summary>Shows the icons of the parts. Adds thumbnails as needed.</summary>
    public void SetPartsPanel(List<string> partsIcon, string total)
    {
        if (Open(_partsPanel) is not { } panel || _partTemplate == null)
            return;
        foreach (string icon in partsIcon)
        {
            // Also false for a panel without thumbnails, so the first icon adds one. If a
            // thumbnail holds two pictures, five icons in an empty panel make three thumbnails
            // with 2, 2 and 1.
            if (!panel.CanAddImage(-1))
                panel.AddSlot(_partTemplate);
            panel.AddImage(-1, RnDIconCache.TryGetInstance?.GetPerformancePartIcon(icon));
        }
        if (partsIcon.Count > 0)
            panel.SetText(0, total, Amount);
        else
            panel.DisplayEmptySlot(true);
    }

    public void SetRndPanel(string rndContent, string total, string points)
    {
        if (Open(_rndPanel) is not { } panel || _rndTemplate == null)
            return;
        panel.AddSlot(_rndTemplate);
        panel.SetText(0, rndContent, Amount);
        panel.SetText(1, total, Amount);
        panel.SetText(2, points, Amount);
    }

    public void SetRaces(string racesContent, string total, Sprite? racesImage)
    {
        if (Open(_racesPanel) is not { } panel || _raceTemplate == null)
            return;
        panel.AddSlot(_raceTemplate);
        // The literal text switches off the localizing component of this label, whereas the total
        // replaces the placeholder in a localized one.
        panel.SetText(0, racesContent);
        if (racesImage is not null)
            panel.SetImage(0, racesImage);
        panel.SetText(1, total, Amount);
    }

    /// <param name="template">null for the slide's own template.</param>
    public void AddTrackSlot(LeagueInfosThumbnail? template)
    {
        LeagueInfosThumbnail? shown = template.Alive ?? _trackTemplate;
        if (Open(_tracksPanel) is { } panel && shown != null)
            panel.AddSlot(shown);
    }

    /// <param name="tracksContent">One line per track. The line of the visible picture is highlighted.</param>
    public void SetTrackInfos(string tracksContent, string total, ResourcePath? trackImagePath)
    {
        if (_tracksPanel == null)
            return;
        // The next loaded picture goes to the first thumbnail again. The text is kept because
        // HighlightTrack rebuilds the label from it at each change.
        _trackChild = 0;
        _trackText = tracksContent;
        HighlightTrack(0);
        _tracksPanel.SetText(1, total, Amount);
        _tracksPanel.ThumbChangedTrigger += HighlightTrack;
        if (trackImagePath is not null)
            AddTrackThumb(trackImagePath);
    }

    /// <summary>Adds a picture to the next thumbnail.</summary>
    public void AddTrackThumb(ResourcePath trackImagePath)
    {
        if (_trackPreviewLoadingRoutine is null)
            _trackPreviewLoadingRoutine = StartRoutine(LoadTrackPreview(trackImagePath));
        else
            StartRoutine(LoadTrackPreviewLater(trackImagePath));
    }

    public void SetTrackThumbnailTitle(int thumbnailIndex, string textContent, int textIndex)
    {
        if (_tracksPanel != null)
            _tracksPanel.SetSlotText(thumbnailIndex, textContent, textIndex);
    }

    public void SetCustoPanel(List<ResourcePath> thumbs, string stickers, string liveries)
    {
        if (_custoPanel == null)
            return;
        if (thumbs.Count == 0)
        {
            _custoPanel.DisplayEmptySlot(true);
            return;
        }
        _custoPreviews = [.. thumbs];
        // A running load goes on with the new list by itself if it succeeds. The waiting routine
        // resumes the list if that load fails.
        if (_custoPreviewLoadingRoutine is null)
            LoadNextCustoPreview();
        else
            StartRoutine(LoadCustoPreviewLater());
        _custoPanel.SetText(0, stickers, Amount);
        _custoPanel.SetText(1, liveries, Amount);
    }

    private static LeagueInfosPanelGeneric? Open(LeagueInfosPanelGeneric? panel)
    {
        if (panel == null)
            return null;
        panel.SceneObject.SetActive(true);
        return panel;
    }

    private void HighlightTrack(int shown)
    {
        if (_tracksPanel != null)
        {
            // For the lines A, B and C and shown = 1, B gets the alpha FF and the others 88.
            _tracksPanel.SetText(
                0,
                string.Join('\n', _trackText.Split('\n').Select((line, i) => $"<alpha={(i == shown ? "#FF" : "#88")}>{line}"))
            );
        }
    }

    private IEnumerator LoadTrackPreview(ResourcePath path)
    {
        // The routine must not end before the caller has stored it.
        yield return null;
        var resource = new ResourceData();
        // Stored before the load, so that StopLoading can delete the resource even if the routine
        // is stopped halfway.
        _trackPreviewResourceData.Add(resource);
        Sprite? preview = null;
        yield return LeaguePathAssetLoader.Fetch<Sprite>(resource, path, found => preview = found);
        _trackPreviewLoadingRoutine = null;
        // The index advances only for a picture that was found. After a failed load the next
        // picture goes to the same thumbnail.
        if (preview is not null && _tracksPanel != null)
            _tracksPanel.AddImage(_trackChild++, preview);
    }

    private IEnumerator LoadTrackPreviewLater(ResourcePath path)
    {
        // Of several waiting routines, the first to find the field empty sets it again through
        // AddTrackThumb, and the others keep waiting.
        while (_trackPreviewLoadingRoutine is not null)
            yield return null;
        AddTrackThumb(path);
    }

    private void LoadNextCustoPreview()
    {
        while (_custoPreviews is [var path, ..])
        {
            _custoPreviews.RemoveAt(0);
            // Entries without a path are dropped. After the first one with a path,
            // LoadCustoPreview comes back here for the rest.
            if (path.BundlePath.Length + path.AssetPath.Length == 0)
                continue;
            _custoPreviewLoadingRoutine = StartRoutine(LoadCustoPreview(path));
            return;
        }
    }

    /// <summary>Waits until the current picture is loaded, then loads the next one.</summary>
    private IEnumerator LoadCustoPreviewLater()
    {
        while (_custoPreviewLoadingRoutine is not null)
            yield return null;
        LoadNextCustoPreview();
    }

    private IEnumerator LoadCustoPreview(ResourcePath path)
    {
        yield return null;
        var resource = new ResourceData();
        _custoAssetBundleRefs.Add(resource);
        Texture? preview = null;
        yield return LeaguePathAssetLoader.Fetch<Texture>(resource, path, found => preview = found);
        // Reset before LoadNextCustoPreview stores the next routine here. A later reset would wipe
        // that one out.
        _custoPreviewLoadingRoutine = null;
        if (preview == null || _custoPanel == null || _custoTemplate == null)
        {
            Logger.LogError(nameof(LeagueInfosSlide), $"No texture found at the path : {path.BundlePath}{path.AssetPath}");
            yield break;
        }
        _custoPanel.AddSlot(_custoTemplate);
        // Index -1 means the thumbnail added just above, whose original picture is still free and
        // takes the texture.
        _custoPanel.AddRawImage(-1, preview);
        LoadNextCustoPreview();
    }

    private void StopLoading()
    {
        // These loads stop before their resources are deleted, so they can't go on to show a
        // picture from a deleted one.
        StopRoutine(_trackPreviewLoadingRoutine);
        StopRoutine(_custoPreviewLoadingRoutine);
        ReadOnlySpan<ResourceData> resources = [.. _trackPreviewResourceData, .. _custoAssetBundleRefs];
        foreach (ResourceData resource in resources)
            resource.Delete();
        _trackPreviewResourceData.Clear();
        _custoAssetBundleRefs.Clear();
        _custoPreviews.Clear();
    }
}
