namespace Zorvik.Kivo.Race.UI;

/// <summary>All that a race tells its driver in passing.</summary>
public sealed class HUDMessagesData : DataAsset
{
    [Authored] internal List<HUDMessageConfig> _messagesConfigs = [];

    public List<HUDMessageConfig> MessagesConfigs => _messagesConfigs;
}
