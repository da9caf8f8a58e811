namespace Zorvik.Graphics;

/// <summary>Contains the profiles of one <see cref="GraphicsQualityMode"/> for different numbers of players who share the screen.</summary>
public sealed class MultiPlayerGraphicsQualityProfile : IGraphicsQualityProfile
{
    [Authored]
    internal MultiPlayerQualityProfileCollection _profiles = new();

    /// <summary>The profiles by number of players. SinglePlayer is required, because it replaces missing entries.</summary>
    public MultiPlayerQualityProfileCollection Profiles
    {
        get => _profiles;
        set => _profiles = value;
    }

    public override IGraphicsQualityProfile? GetProfile(MultiPlayerMode multiplayer) =>
        _profiles.TryGetValue((int)multiplayer, out IGraphicsQualityProfile? profile)
            ? profile
            : _profiles.GetValueOrDefault((int)MultiPlayerMode.SinglePlayer);

    public override ResourceQualitiesFormatting GetResourceQualitiesFormatting(MultiPlayerMode multiplayer) =>
        ResourceQualitiesFormattingCollection.Instance[_graphicQualityMode, _graphicParadigm, multiplayer];
}

/// <summary>Profiles by the value of a <see cref="MultiPlayerMode"/>.</summary>
public sealed class MultiPlayerQualityProfileCollection : SerializableDictionary<int, IGraphicsQualityProfile>
{
    public IGraphicsQualityProfile? GetValueOrDefault(int mode) => TryGetValue(mode, out IGraphicsQualityProfile? profile) ? profile : null;
}
