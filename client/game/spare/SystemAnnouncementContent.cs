namespace Zorvik.UI;

/// <summary>The content of a full-screen message whose template already contains the text.</summary>
public sealed class SystemAnnouncementContent : IFullscreenMessageContent
{
    public override void InitializeContent(IFullscreenMessage message) { }
}
