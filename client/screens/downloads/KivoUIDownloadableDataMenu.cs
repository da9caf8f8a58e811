using System.Collections;
using Zorvik.AsyncResources;
using Zorvik.DownloadableData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.DownloadableData;
using Zorvik.UI.DownloadableData;

namespace Zorvik.Kivo.UI.DownloadableData;

/// <summary>Shows the name and picture of the track that is being downloaded.</summary>
public sealed class KivoUIDownloadableDataMenu : UIDownloadableDataMenu
{
    private const string RaceName = "%%raceName%%";

    /// <summary>Change of the picture's opacity per second.</summary>
    private const float FadeSpeed = 4f;

    [Authored]
    internal Image? _trackPreview;

    private readonly List<DownloadableDataTag> _dataTagsDownloading = [];
    private readonly Dictionary<int, ResourceData> _trackPreviewsData = new(32);
    private KivoTrack? _curFirstDownloadingTrack;
    private RoutineEx? _routineSetAlpha;
    private DownloadableDataTag? _firstDownloadableDataTag;

    public void SetFirstDownloadableDataTag(DownloadableDataTag? tag)
    {
        if (ReferenceEquals(tag, _firstDownloadableDataTag))
            return;
        _firstDownloadableDataTag = tag;
        SetCurFirstDownloadingTrack(KivoDownloadableDataManager.GetTrack(tag));
    }

    public void SetCurFirstDownloadingTrack(KivoTrack? track)
    {
        if (ReferenceEquals(track, _curFirstDownloadingTrack))
            return;
        _curFirstDownloadingTrack = track;
        UpdateCaption();
        LoadPreview();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateCaption();
        LoadPreview();
    }

    protected override void OnDisable()
    {
        if (_trackPreview != null)
            _trackPreview.Sprite = null;
        foreach (ResourceData preview in _trackPreviewsData.Values)
            preview.Delete();
        _trackPreviewsData.Clear();
        RoutineManager.Stop(_routineSetAlpha);
        _routineSetAlpha = null;
        base.OnDisable();
    }

    protected override void UpdateDownloading()
    {
        if (Operations is not { } operations || !string.IsNullOrEmpty(operations.Error))
            return;
        operations.ComputeDataTagsVisibleDownloading(_dataTagsDownloading);
        SetFirstDownloadableDataTag(_dataTagsDownloading.Count > 0 ? _dataTagsDownloading[0] : null);
    }

    private void UpdateCaption() =>
        _downloadingLocalizedText.AddReplacementString(
            RaceName,
            KivoDownloadableDataProgressionManager.GetTrackName(_curFirstDownloadingTrack)
        );

    private void LoadPreview()
    {
        if (_trackPreview == null || _curFirstDownloadingTrack is not { } track)
            return;
        if (_trackPreviewsData.TryGetValue(track.UniqueID, out ResourceData? preview) && preview.IsAssetLoaded())
        {
            OnTrackPreviewLoaded(preview.GetAsset<Sprite>(), track);
            return;
        }
        ResourcePath path = track.GetTrackPreviewPath(KivoWeather.None);
        if (path.AssetPath.Length == 0)
            return;
        if (preview is null)
        {
            preview = new ResourceData();
            _trackPreviewsData.Add(track.UniqueID, preview);
        }
        RoutineManager.Start(preview.LoadAssetRoutine<Sprite>(path, OnTrackPreviewLoaded, track));
    }

    private void OnTrackPreviewLoaded(Sprite? image, object? data)
    {
        if (image == null || _trackPreview == null)
            return;
        // The picture may be that of the previous track.
        if (_curFirstDownloadingTrack is { } track && !ReferenceEquals(data, track))
            return;
        _routineSetAlpha ??= RoutineManager.Start(SetAlphaToOneRoutine(FadeSpeed));
        _trackPreview.Sprite = image;
    }

    private IEnumerator SetAlphaToOneRoutine(float speed)
    {
        while (_trackPreview != null && _trackPreview.Color.A < 1f)
        {
            _trackPreview.Color = _trackPreview.Color.WithAlpha(MathF.Min(1f, _trackPreview.Color.A + Clock.UnscaledFrameTime * speed));
            yield return null;
        }
    }
}
