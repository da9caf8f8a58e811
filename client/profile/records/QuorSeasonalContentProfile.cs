using SeasonalContent;

namespace QuorProfile;

/// <summary>How far the world map's player has come in something that is there for a time only.</summary>
public abstract class QuorSeasonalContentProfile : ISeasonalContentProfile
{
    protected QuorSeasonalContentProfile()
    {
    }

    protected QuorSeasonalContentProfile(ISeasonalContentDescription contentDescription) : base(contentDescription)
    {
    }
}
