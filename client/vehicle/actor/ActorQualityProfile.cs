namespace Vehicle;

/// <summary>How finely the cars of one place are shown: a player's in a race, a ghost, one in a shop.</summary>
public sealed class ActorQualityProfile : DataAsset
{
    [Authored] internal bool _graphicFx;
    [Authored] internal bool _soundFx;
    [Authored(Optional = true)] internal string _tattoosBundleFormatting = "";
    [Authored(Optional = true)] internal string _audiosBundlesFormatting = "";

    public bool GraphicFx => _graphicFx;
    public bool SoundFx => _soundFx;
    public string TattoosBundlesFormatting => _tattoosBundleFormatting;
    public string AudiosBundlesFormatting => _audiosBundlesFormatting;
}
