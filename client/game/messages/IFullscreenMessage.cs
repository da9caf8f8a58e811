using static FullscreenMessageManager;
using static Zorvik.UI.UIFullscreenMessage;

namespace Zorvik.UI;

/// <summary>A message that covers the whole screen.</summary>
public abstract class IFullscreenMessage(MessageType messageType, DisplayMode displayMode)
{
    public MessageType MessageType { get; } = messageType;
    public DisplayMode DisplayMode { get; } = displayMode;
}
