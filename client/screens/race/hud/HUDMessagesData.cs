namespace Zorvik.Kivo.Race.UI;

/// <summary>The messages that are shown during a race.</summary>
public sealed class HUDMessagesData : DataAsset
{
    [Authored]
    internal List<HUDMessageConfig> _messagesConfigs = [];

    public List<HUDMessageConfig> MessagesConfigs => _messagesConfigs;
}
