using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>A letter about accounts and friends: a scene before a landscape, a sentence, what it brings, and a button.</summary>
public abstract class RewardLetter<T> : PanelWindow<T>, IWindowAnalytics
{
    private readonly Row _rewards = new() { Spacing = 16, Place = (80, 676, 800, 238) };
    [Inject] private readonly ISettingsRepository _settings = null!;

    protected RewardLetter(TextKey title, Node[] scene, Label text, TextKey caption, PictureId? heading = null)
        : base(height: 1190, title, heading: heading, panel: Pictures.WindowLetter)
    {
        (text.Font, text.FontSize, text.Wraps, text.Place) = (Fonts.Body, 40, true, (100, 548, 760, 116));
        MainButton = new Button(Buttons.Blue.Large(), caption) { Place = (250, 968, 460, 150), Pressed = Press };
        Panel.Children = [new Picture(Pictures.ViewDay) { Place = (70, 200, 820, 316) }, .. scene, text, _rewards, MainButton];
    }

    protected Button MainButton { get; }

    /// <summary>What the letter promises, or has brought.</summary>
    protected abstract (long Coins, long Energy) FindReward(InitialSettings settings);

    protected abstract void Press();

    // A letter that offers something is closed by its button alone.
    protected override void OnBlendClick()
    {
    }

    protected override void Created()
    {
        base.Created();
        var (coins, energy) = FindReward(_settings.GetSettings<InitialSettings>());
        _rewards.Children =
            [.. ConnectReward.Of(coins, energy).Select(static reward => new RewardItemView(reward, picture: GoodsPictures.Of(reward)))];
    }
}
