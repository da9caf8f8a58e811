namespace Zorvik.Common;

/// <summary>An object that can be sent or stored as JSON.</summary>
public interface IJSONExportable
{
    JSONNode ToJSONString();
}
