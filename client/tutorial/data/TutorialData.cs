namespace Zorvik.Kivo.Tutorial;

/// <summary>All tutorials of the game, in the order in which they are loaded.</summary>
public sealed class TutorialData : DataAsset
{
    [Authored]
    internal List<DynamicTutorialData> _dynamicTutorials = [];

    public IReadOnlyList<DynamicTutorialData> DynamicTutorials => _dynamicTutorials;
}
