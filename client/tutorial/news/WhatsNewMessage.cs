using Zorvik.UI;
using static Zorvik.UI.UIFullscreenMessage;

namespace WhatsNew;

/// <summary>Pages to be shown in full screen.</summary>
public sealed class WhatsNewMessage(List<WhatsNewPage> pages, DisplayMode displayMode = DisplayMode.CloseButton | DisplayMode.Background)
    : IFullscreenMessage(FullscreenMessageManager.MessageType.WhatsNew, displayMode)
{
    public List<WhatsNewPage> Pages { get; } = pages;
}
