using Analytics;
using Social;

namespace SocialGameplay;

/// <summary>A post and its occasion.</summary>
public sealed record PublicationContainer(Publication Publication, PublicationContext Type, SocialCarouselContext Context);
