namespace HoardQuest.Engine.Injection;

/// <summary>Gives what is bound at this moment, for services that outlive the models of one account.</summary>
public sealed class Live<T>(Func<T> resolve)
{
    public T Value => resolve();
}
