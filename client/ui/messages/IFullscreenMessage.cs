using static FullscreenMessageManager;
using static Zorvik.UI.UIFullscreenMessage;

namespace Zorvik.UI;

/// <summary>Something that is told over the whole screen.</summary>
public abstract class IFullscreenMessage(MessageType messageType, DisplayMode displayMode)
{
    public MessageType MessageType { get; } = messageType;
    public DisplayMode DisplayMode { get; } = displayMode;
}
