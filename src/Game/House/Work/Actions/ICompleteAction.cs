namespace Lumora.House;

/// <summary>Further objects that come or go with a task. What it has done already, it does not do again.</summary>
public interface ICompleteAction
{
    void OnComplete() => OnCompleteAsync().Forget();
    Task OnCompleteAsync();
    void OnReset();
    void OnCompleteInBackground();
    void OnResetInBackground();
}
