using Lumora.Localization;
using Velmoran.AssetManagement;

namespace Lumora;

/// <summary>Asks the player to free space on the device. However many callers ask, a single alert is open, and its answer goes to all of
/// them.</summary>
public sealed class NativeLowStorageSpaceResolver : ILowStorageSpaceResolver
{
    private static Task<int>? _answer;

    /// <summary>Whether to ask only once until there has been enough space again. It is meant for callers that can go on without an answer.</summary>
    public bool AsksOnce { get; init; }

    public async Task<LoadingErrorResolve> GetResolve()
    {
        if (_answer is not { IsCompleted: false })
        {
            if (AsksOnce && DiskUtilsWrapper.IsLowAsSheKnows)
                return LoadingErrorResolve.Cancel;
            DiskUtilsWrapper.IsLowAsSheKnows = true;
            _answer = Alert.Show(Texts.LowStorageSpace.Title, Texts.LowStorageSpace.Message, new AlertButton(Texts.Common.Retry, AlertStyle.Positive));
        }
        // Only the button means that the player wants to try again. The alert may close in other ways.
        return await _answer == 0 ? LoadingErrorResolve.Retry : LoadingErrorResolve.Cancel;
    }
}
