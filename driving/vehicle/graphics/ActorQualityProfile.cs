using Zorvik.Rendering;

namespace Vehicle;

/// <summary>The quality of cars in one context, such as a race or the shop.</summary>
public sealed class ActorQualityProfile : DataAsset
{
    [Authored]
    internal bool _graphicFx;

    [Authored]
    internal bool _soundFx; // Stored; nothing reads it.

    [Authored]
    internal string _tattoosBundleFormatting = "";

    [Authored]
    internal string _audiosBundlesFormatting = "";

    [Authored]
    internal ActorMergeSettings? _mergeSettings;

    [Authored]
    internal List<LODSetting> _lodSettings = [];

    public bool GraphicFx => _graphicFx;
    public bool SoundFx => _soundFx;
    public string TattoosBundlesFormatting => _tattoosBundleFormatting;
    public string AudiosBundlesFormatting => _audiosBundlesFormatting;

    /// <summary>How the meshes of cars are merged. Null if they stay separate.</summary>
    public ActorMergeSettings? MergeSettings => _mergeSettings;

    /// <summary>Levels of detail, the most detailed one first.</summary>
    public List<LODSetting> LODSettings => _lodSettings;
    public int LODCount => _lodSettings.Count;

    /// <summary>A level of detail, with the name patterns of its files.</summary>
    [Storable]
    public sealed class LODSetting
    {
        [Authored]
        internal float _onScreenRatio = 1f;

        [Authored]
        internal string _bundlesPathFormatting = "";

        [Authored]
        internal LODSettingPartDomainOverride _interiorOverride = new();

        [Authored]
        internal LODSettingPartDomainOverride _pilotOverride = new();

        [Authored]
        internal LODSettingPartDomainOverride _roofOverride = new();

        [Authored]
        internal LODSettingPartDomainOverride _steeringWheelOverride = new();

        /// <summary>The minimum height of the car for this level, as a fraction of the screen's height.</summary>
        public float OnScreenRatio
        {
            get => _onScreenRatio;
            set => _onScreenRatio = Maths.Clamp(value, 0f, 1f);
        }

        public string BundlesPathFormatting => _bundlesPathFormatting;
        public LODSettingPartDomainOverride InteriorOverride => _interiorOverride;
        public LODSettingPartDomainOverride PilotOverride => _pilotOverride;
        public LODSettingPartDomainOverride RoofOverride => _roofOverride;
        public LODSettingPartDomainOverride SteeringWheelOverride => _steeringWheelOverride;

        /// <summary>Returns whether parts of this kind are shown at this level.</summary>
        public bool HasPartDomain(PartTypeGraphicDomain graphicDomain) =>
            graphicDomain switch
            {
                PartTypeGraphicDomain.Interior => _interiorOverride.HasDomain,
                PartTypeGraphicDomain.Pilot => _pilotOverride.HasDomain,
                PartTypeGraphicDomain.SteeringWheel => _steeringWheelOverride.HasDomain,
                _ => true,
            };

        public string ComputeQualityProfiledVehiclePartBundlePath(PartTypeGraphicDomain graphicDomain, string rawPath) =>
            rawPath.Length == 0
                ? ""
                : GraphicsQualityHelper.FormatSafeBundlePath(
                    rawPath,
                    graphicDomain switch
                    {
                        PartTypeGraphicDomain.None or PartTypeGraphicDomain.Frame or PartTypeGraphicDomain.Wheel => _bundlesPathFormatting,
                        PartTypeGraphicDomain.Interior => _interiorOverride.DomainBundlePathFormatting,
                        PartTypeGraphicDomain.Pilot => _pilotOverride.DomainBundlePathFormatting,
                        PartTypeGraphicDomain.Roof => FormattingOf(_roofOverride),
                        PartTypeGraphicDomain.SteeringWheel => FormattingOf(_steeringWheelOverride),
                        _ => throw new NotImplementedException($"No files for the part domain {graphicDomain}"),
                    }
                );

        private string FormattingOf(LODSettingPartDomainOverride part) =>
            part.HasDomain ? part.DomainBundlePathFormatting : _bundlesPathFormatting;
    }

    /// <summary>
    /// Whether a level of detail shows one kind of part, and the name pattern of the part's files. The roof is always shown, by default with the
    /// level's general pattern.
    /// </summary>
    [Storable]
    public sealed class LODSettingPartDomainOverride
    {
        [Authored]
        internal bool _hasDomain;

        [Authored]
        internal string _domainBundlePathFormatting = "";

        public bool HasDomain => _hasDomain;
        public string DomainBundlePathFormatting => _domainBundlePathFormatting;
    }
}
