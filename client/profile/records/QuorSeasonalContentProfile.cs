using SeasonalContent;

namespace QuorProfile;

/// <summary>The progress of the world map's player in seasonal content.</summary>
public abstract class QuorSeasonalContentProfile : ISeasonalContentProfile
{
    protected QuorSeasonalContentProfile()
    {
    }

    protected QuorSeasonalContentProfile(ISeasonalContentDescription contentDescription) : base(contentDescription)
    {
    }
}
