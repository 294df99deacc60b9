namespace Velmoran.AssetManagement;

public enum LoadingErrorResolve
{
    Retry = 0,
    Cancel = 1,
}

/// <summary>Decides what to do after a load or a download has failed for good. The answer may take its time, as with a dialog.</summary>
public interface ILoadingErrorResolver
{
    Task<LoadingErrorResolve> GetResolve();
}

/// <summary>Decides what to do when the disk is too full for a download.</summary>
public interface ILowStorageSpaceResolver
{
    Task<LoadingErrorResolve> GetResolve();
}

internal static class Resolves
{
    /// <summary>Asks the resolver. Returns when the answer is to try again, and throws otherwise.</summary>
    public static async Task WaitForRetry(this ILoadingErrorResolver resolver)
    {
        switch (await resolver.GetResolve())
        {
            case LoadingErrorResolve.Retry:
                return;
            case LoadingErrorResolve.Cancel:
                throw new OperationCanceledException();
            case var other:
                throw new ArgumentOutOfRangeException(nameof(resolver), other, "Unknown answer");
        }
    }
}
