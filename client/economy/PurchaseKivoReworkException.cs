/// <summary>Thrown by features that this game's economy doesn't offer.</summary>
public sealed class PurchaseKivoReworkException : Exception;
