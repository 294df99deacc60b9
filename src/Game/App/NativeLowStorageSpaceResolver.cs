using Lumora.Localization;
using Velmoran.AssetManagement;

namespace Lumora;

/// <summary>
/// Asks the player to make room on the device. However many savers and loaders ask, one alert is open and its answer
/// goes to all of them.
/// </summary>
public sealed class NativeLowStorageSpaceResolver : ILowStorageSpaceResolver
{
    private static Task<int>? _answer;

    /// <summary>For those who go on without an answer. One such question is enough until there has been room again.</summary>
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
        // Whatever else closes the alert is no wish to try again.
        return await _answer == 0 ? LoadingErrorResolve.Retry : LoadingErrorResolve.Cancel;
    }
}
