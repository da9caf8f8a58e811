namespace Zorvik.UI;

/// <summary>An announcement whose text is part of its layout.</summary>
public sealed class SystemAnnouncementContent : IFullscreenMessageContent
{
    public override void InitializeContent(IFullscreenMessage message)
    {
    }
}
