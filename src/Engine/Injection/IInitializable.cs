namespace HoardQuest.Engine.Injection;

/// <summary>A service that starts working once everything around it is bound.</summary>
public interface IInitializable
{
    void Initialize();
}
