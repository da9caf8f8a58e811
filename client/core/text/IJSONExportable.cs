namespace Zorvik.Common;

/// <summary>Something that can be sent or stored as JSON.</summary>
public interface IJSONExportable
{
    JSONNode ToJSONString();
}
