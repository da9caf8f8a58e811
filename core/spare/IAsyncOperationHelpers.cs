public static class IAsyncOperationHelpers
{
    /// <summary>Returns the first operation of a type in a group or its nested groups.</summary>
    public static T? GetOperationOfType<T>(this IAsyncOperationGroup group)
        where T : IAsyncOperation
    {
        for (int i = 0; i < group.OperationCount; i++)
        {
            IAsyncOperation operation = group.GetOperation(i);
            T? found = operation as T ?? (operation as IAsyncOperationGroup)?.GetOperationOfType<T>();
            if (found is not null)
                return found;
        }
        return null;
    }
}
