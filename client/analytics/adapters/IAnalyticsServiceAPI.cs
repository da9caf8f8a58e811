using System.Runtime.CompilerServices;

namespace Analytics;

/// <summary>Receives the events of one area for one external service. Events that it doesn't support are rejected.</summary>
public interface IAnalyticsServiceAPI
{
    AnalyticsAPI Provider { get; }

    void Initialize();

    /// <inheritdoc cref="ApiService.ThrowNotImplementedException"/>
    void ThrowNotImplementedException(string typeName, string methodName);

    protected sealed void ThrowNotImplemented([CallerMemberName] string methodName = "") => ThrowNotImplementedException(GetType().Name, methodName);
}
