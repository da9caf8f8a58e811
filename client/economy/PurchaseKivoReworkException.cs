/// <summary>Thrown by what this game's economy doesn't offer.</summary>
public sealed class PurchaseKivoReworkException : Exception;
