namespace Zorvik.UI;

/// <summary>An announcement that says what its layout holds.</summary>
public sealed class SystemAnnouncementContent : IFullscreenMessageContent
{
    public override void InitializeContent(IFullscreenMessage message)
    {
    }
}
