using Analytics;
using Social;

namespace SocialGameplay;

/// <summary>A post with the moment that it is about.</summary>
public sealed record PublicationContainer(Publication Publication, PublicationContext Type, SocialCarouselContext Context);
