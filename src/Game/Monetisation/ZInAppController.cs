namespace HoardQuest.Game.Monetisation;

/// <summary>Sells the store's products.</summary>
public interface IIAPController
{
    /// <summary>Called whenever the main screen opens: the player may have reached another village.</summary>
    void Initialize();
}

public sealed class ZInAppController(IIAPModel model) : IIAPController
{
    public void Initialize() => model.UpdateProductsParameters();
}
