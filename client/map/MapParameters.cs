namespace Map;

/// <summary>Settings of the map's clouds and cameras. Distances are in metres, times in seconds.</summary>
public sealed class MapParameters : DataAsset
{
    // Clouds.
    [Authored]
    internal float _cloudDefaultFadeDuration = 1f;

    [Authored]
    internal AnimationCurve _cloudFadeCurve = new();

    [Authored]
    internal float _cloudHighlightFadeDuration = 1f;

    [Authored]
    internal float _cloudHighlightMaxDuration = 5f;

    [Authored]
    internal float _cloudHighlightMoveDistance;

    [Authored]
    internal Color _cloudHighlightColor;

    [Authored]
    internal float _cloudHighlightMinHoldDuration = 0.3f;

    // Discovery of a zone.
    [Authored]
    internal float _discoverZoneDelayBeforeCameraIn = 0.9f;

    [Authored]
    internal float _discoverZoneCameraInDuration = 1.5f;

    [Authored]
    internal float _discoverZoneCloudFadeDuration = 1f;

    // Stored; nothing reads _discoverZoneDelayTextFx.
    [Authored]
    internal float _discoverZoneDelayTextFx = 1.5f;

    [Authored]
    internal float _discoverZoneDelayBeforePopBegin = 2.5f;

    [Authored]
    internal float _discoverZoneDelayBeforeMenu = 0.5f;

    [Authored]
    internal float _discoverZonePopIntervalDuration = 0.5f;

    [Authored]
    internal float _discoverZonePopFadeDuration = 0.8f; // Stored; nothing reads it.

    [Authored]
    internal AnimationCurve _discoverZonePopScaleCurve = new();

    [Authored]
    internal float _discoverZonePopScaleBegin = 0.5f;

    [Authored]
    internal float _discoverZonePopScaleEnd = 1.2f;

    [Authored]
    internal float _discoverZonePopScaleDuration = 0.8f;

    [Authored]
    internal float _discoverZoneDelayCameraOut = 0.5f;

    [Authored]
    internal float _discoverZoneCameraOutDuration = 1.5f;

    /// <summary>When the map opens, the camera zooms out from this distance to <see cref="_initCamEndDistance"/>.</summary>
    [Authored]
    internal float _initCamStartDistance = 4f;

    [Authored]
    internal float _initCamEndDistance = 9f;

    [Authored]
    internal float _initCamTravelTime = 1f;

    /// <summary>
    /// When the map opens, the camera zooms out from one place and then flies to another. If the two are at least this far apart, it shows the second
    /// one immediately.
    /// </summary>
    [Authored]
    internal float _initCamMinDistanceForCut = 50f;

    // The camera's distance at the end of a travel.
    [Authored]
    internal float _travelCamGenericEndDistance = 40f;

    [Authored]
    internal float _travelCamRaceEndDistance = 40f;

    [Authored]
    internal float _travelCamDailyEventEndDistance = 20f;

    [Authored]
    internal float _travelCamChampionshipEndDistance = 40f;

    [Authored]
    internal float _travelCamLateTravelEndDistance = 40f;

    [Authored]
    internal float _travelCamNewZoneEndDistance = 70f;

    [Authored]
    internal float _travelCamRaceZOffset = 10f; // Stored; nothing reads it.

    [Authored]
    internal float _travelCamDuration = 3f;

    [Authored]
    internal float _travelCamPadRatio = 0.5f; // Stored; nothing reads it.

    /// <summary>Travels over at least this distance take the full duration. If it is 0, all travels do.</summary>
    [Authored]
    internal float _camTravelMaxDistanceFullDuration = 2f;

    /// <summary>If a travel would take at most this long, the camera jumps to the target instead.</summary>
    [Authored]
    internal float _camTravelClampDuration = 0.05f;

    /// <summary>
    /// Input: the travel's distance divided by <see cref="_camTravelMaxDistanceFullDuration"/>. Output: a fraction of the full duration.
    /// </summary>
    [Authored]
    internal AnimationCurve _camTravelDurationForDistanceCurve = new();

    [Authored]
    internal float _travelCamNextChampionshipDuration = 6f; // Stored; nothing reads it.

    [Authored]
    internal float _travelCamNextChampionshipEndDistance = 50f; // Stored; nothing reads it.

    /// <summary>Opacity of the second image (Rect2) in the icon of a locked race.</summary>
    [Authored]
    internal float _raceSoloMicroAlpha = 0.2f;

    [Authored]
    internal float _zoomChampSecurityDistance = 10f; // Stored; nothing reads it.

    /// <summary>The point that the camera shows when the map opens, if <see cref="_dezoomIconList"/> finds no place.</summary>
    [Authored]
    internal Vector3 _defautCameraInitPosition = new(-59.29f, 1.12f, -44f);

    // Rules that select the place where the map opens, and the place to which the camera flies next. The first rule that finds a place is used.
    [Authored]
    internal List<MapIconToFocusHelper.IconToFocus> _dezoomIconList = [];

    [Authored]
    internal List<MapIconToFocusHelper.IconToFocus> _lateTravelDefaultList = [];

    [Authored]
    internal List<IconToFocusForComeFrom> _lateTravelSpecificList = [];

    public float CloudDefaultFadeDuration
    {
        get => _cloudDefaultFadeDuration;
        set => _cloudDefaultFadeDuration = value;
    }

    public AnimationCurve CloudFadeCurve
    {
        get => _cloudFadeCurve;
        set => _cloudFadeCurve = value;
    }

    public float CloudHighlightFadeDuration
    {
        get => _cloudHighlightFadeDuration;
        set => _cloudHighlightFadeDuration = value;
    }

    public float CloudHighlightMaxDuration
    {
        get => _cloudHighlightMaxDuration;
        set => _cloudHighlightMaxDuration = value;
    }

    public float CloudHighlightMoveDistance
    {
        get => _cloudHighlightMoveDistance;
        set => _cloudHighlightMoveDistance = value;
    }

    public Color CloudHighlightColor
    {
        get => _cloudHighlightColor;
        set => _cloudHighlightColor = value;
    }

    public float CloudHighlightMinHoldDuration
    {
        get => _cloudHighlightMinHoldDuration;
        set => _cloudHighlightMinHoldDuration = value;
    }

    public float DiscoverZoneDelayBeforeCameraIn
    {
        get => _discoverZoneDelayBeforeCameraIn;
        set => _discoverZoneDelayBeforeCameraIn = value;
    }

    public float DiscoverZoneCameraInDuration
    {
        get => _discoverZoneCameraInDuration;
        set => _discoverZoneCameraInDuration = value;
    }

    public float DiscoverZoneCloudFadeDuration
    {
        get => _discoverZoneCloudFadeDuration;
        set => _discoverZoneCloudFadeDuration = value;
    }

    public float DiscoverZoneDelayTextFx
    {
        get => _discoverZoneDelayTextFx;
        set => _discoverZoneDelayTextFx = value;
    }

    public float DiscoverZoneDelayBeforePopBegin
    {
        get => _discoverZoneDelayBeforePopBegin;
        set => _discoverZoneDelayBeforePopBegin = value;
    }

    public float DiscoverZoneDelayBeforeMenu
    {
        get => _discoverZoneDelayBeforeMenu;
        set => _discoverZoneDelayBeforeMenu = value;
    }

    public float DiscoverZonePopIntervalDuration
    {
        get => _discoverZonePopIntervalDuration;
        set => _discoverZonePopIntervalDuration = value;
    }

    public float DiscoverZonePopFadeDuration
    {
        get => _discoverZonePopFadeDuration;
        set => _discoverZonePopFadeDuration = value;
    }

    public AnimationCurve DiscoverZonePopScaleCurve
    {
        get => _discoverZonePopScaleCurve;
        set => _discoverZonePopScaleCurve = value;
    }

    public float DiscoverZonePopScaleBegin
    {
        get => _discoverZonePopScaleBegin;
        set => _discoverZonePopScaleBegin = value;
    }

    public float DiscoverZonePopScaleEnd
    {
        get => _discoverZonePopScaleEnd;
        set => _discoverZonePopScaleEnd = value;
    }

    public float DiscoverZonePopScaleDuration
    {
        get => _discoverZonePopScaleDuration;
        set => _discoverZonePopScaleDuration = value;
    }

    public float DiscoverZoneDelayCameraOut
    {
        get => _discoverZoneDelayCameraOut;
        set => _discoverZoneDelayCameraOut = value;
    }

    public float DiscoverZoneCameraOutDuration
    {
        get => _discoverZoneCameraOutDuration;
        set => _discoverZoneCameraOutDuration = value;
    }

    public float InitCamStartDistance
    {
        get => _initCamStartDistance;
        set => _initCamStartDistance = value;
    }

    public float InitCamEndDistance
    {
        get => _initCamEndDistance;
        set => _initCamEndDistance = value;
    }

    public float InitCamTravelTime
    {
        get => _initCamTravelTime;
        set => _initCamTravelTime = value;
    }

    public float InitCamMinDistanceForCut
    {
        get => _initCamMinDistanceForCut;
        set => _initCamMinDistanceForCut = value;
    }

    public float TravelCamGenericEndDistance
    {
        get => _travelCamGenericEndDistance;
        set => _travelCamGenericEndDistance = value;
    }

    public float TravelCamRaceEndDistance
    {
        get => _travelCamRaceEndDistance;
        set => _travelCamRaceEndDistance = value;
    }

    public float TravelCamDailyEventEndDistance
    {
        get => _travelCamDailyEventEndDistance;
        set => _travelCamDailyEventEndDistance = value;
    }

    public float TravelCamChampionshipEndDistance
    {
        get => _travelCamChampionshipEndDistance;
        set => _travelCamChampionshipEndDistance = value;
    }

    public float TravelCamLateTravelEndDistance
    {
        get => _travelCamLateTravelEndDistance;
        set => _travelCamLateTravelEndDistance = value;
    }

    public float TravelCamNewZoneEndDistance
    {
        get => _travelCamNewZoneEndDistance;
        set => _travelCamNewZoneEndDistance = value;
    }

    public float TravelCamRaceZOffset
    {
        get => _travelCamRaceZOffset;
        set => _travelCamRaceZOffset = value;
    }

    public float TravelCamDuration
    {
        get => _travelCamDuration;
        set => _travelCamDuration = value;
    }

    public float TravelCamPadRatio
    {
        get => _travelCamPadRatio;
        set => _travelCamPadRatio = value;
    }

    public float CamTravelMaxDistanceFullDuration
    {
        get => _camTravelMaxDistanceFullDuration;
        set => _camTravelMaxDistanceFullDuration = value;
    }

    public float CamTravelClampDuration
    {
        get => _camTravelClampDuration;
        set => _camTravelClampDuration = value;
    }

    public AnimationCurve CamTravelDurationForDistanceCurve
    {
        get => _camTravelDurationForDistanceCurve;
        set => _camTravelDurationForDistanceCurve = value;
    }

    public float TravelCamNextChampionshipDuration
    {
        get => _travelCamNextChampionshipDuration;
        set => _travelCamNextChampionshipDuration = value;
    }

    public float TravelCamNextChampionshipEndDistance
    {
        get => _travelCamNextChampionshipEndDistance;
        set => _travelCamNextChampionshipEndDistance = value;
    }

    public float RaceSoloMicroAlpha
    {
        get => _raceSoloMicroAlpha;
        set => _raceSoloMicroAlpha = value;
    }

    public float ZoomChampSecurityDistance
    {
        get => _zoomChampSecurityDistance;
        set => _zoomChampSecurityDistance = value;
    }

    public Vector3 DefautCameraInitPosition
    {
        get => _defautCameraInitPosition;
        set => _defautCameraInitPosition = value;
    }

    public List<MapIconToFocusHelper.IconToFocus> DezoomIconList => _dezoomIconList;
    public List<MapIconToFocusHelper.IconToFocus> LateTravelDefaultListDefaultList => _lateTravelDefaultList;
    public List<IconToFocusForComeFrom> LateTravelSpecificList => _lateTravelSpecificList;
}

/// <summary>Rules for the camera's next place, depending on where the player comes from.</summary>
[Storable]
public sealed class IconToFocusForComeFrom
{
    [Authored]
    internal List<MapIconToFocusHelper.IconToFocus> _iconToFocusList = [];

    [Authored]
    internal MapIconToFocusHelper.ComeFrom _comeFrom;

    public List<MapIconToFocusHelper.IconToFocus> IconToFocusList => _iconToFocusList;
    public MapIconToFocusHelper.ComeFrom ComeFrom => _comeFrom;
}
