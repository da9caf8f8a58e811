using SeasonalContent;

namespace QuorProfile;

/// <summary>The player's progress in the world map's seasonal content.</summary>
public abstract class QuorSeasonalContentProfile : ISeasonalContentProfile
{
    protected QuorSeasonalContentProfile() { }

    protected QuorSeasonalContentProfile(ISeasonalContentDescription contentDescription)
        : base(contentDescription) { }
}
