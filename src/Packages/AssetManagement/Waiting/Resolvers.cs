namespace Velmoran.AssetManagement;

public enum LoadingErrorResolve
{
    Retry = 0,
    Cancel = 1,
}

/// <summary>Asked after a load or download has failed for good. May take its time, such as for a dialog.</summary>
public interface ILoadingErrorResolver
{
    Task<LoadingErrorResolve> GetResolve();
}

/// <summary>Asked when the disk is too full for a download.</summary>
public interface ILowStorageSpaceResolver
{
    Task<LoadingErrorResolve> GetResolve();
}

internal static class Resolves
{
    /// <summary>Comes back when the answer is to try again, and fails otherwise.</summary>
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
