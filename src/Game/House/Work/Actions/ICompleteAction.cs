namespace Lumora.House;

/// <summary>Moves further objects that come or go with a task. An action that is already done is not done again.</summary>
public interface ICompleteAction
{
    void OnComplete() => OnCompleteAsync().Forget();
    Task OnCompleteAsync();
    void OnReset();
    void OnCompleteInBackground();
    void OnResetInBackground();
}
