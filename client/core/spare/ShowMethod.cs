namespace Zorvik.Common;

/// <summary>Marks a method that tools offer as a command.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ShowMethod : Attribute;

/// <summary>Marks what tools show only while debugging.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class ShowInDebug : Attribute;
