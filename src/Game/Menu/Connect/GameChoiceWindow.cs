/*
 * Makes the player choose between two games, shown as cards with town hall, avatar, level and
 * coins. Created ranks the games with Progress and builds both cards with AddCard; the ranking
 * only colours the buttons. A press on either button goes through Choose, which stores the answer
 * in IsThereChosen and closes the window. GameChoice reads the answer after that.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Two games side by side, and a button below each. The one that is further on has the green button.</summary>
public sealed class GameChoiceWindow : PanelWindow<GameChoiceWindow>
{
    private readonly GameSummaryResponse _here;
    private readonly GameSummaryResponse _there;
    [Inject] private readonly ScriptableVillageSettings _villages = null!;
    [Inject] private readonly ISpriteLoader _sprites = null!;

    public GameChoiceWindow(GameSummaryResponse here, GameSummaryResponse there)
        : base(height: 1040, Texts.AccountKeepTitle, canClose: false)
    {
        // The login screen may still be up.
        Order = LoaderScreenManager.UsualOrder + 1;
        (_here, _there) = (here, there);
        Panel.Add(new Label(Texts.AccountKeepText, there.name)
        {
            Font = Fonts.Body, FontSize = 38, Wraps = true, Place = (80, 132, 800, 140),
        });
    }

    /// <summary>Whether the player has chosen the game in the account.</summary>
    public bool IsThereChosen { get; private set; }

    /// <summary>
    /// The cards need the injected village settings and sprite loader, which aren't set yet in the
    /// constructor, so they are built here.
    /// </summary>
    protected override void Created()
    {
        base.Created();
        // On a tie this is false, and the game here gets the green button.
        bool isThereFurther = Progress(_there).CompareTo(Progress(_here)) > 0;
        AddCard(60, Texts.AccountKeepHereLabel, _here, !isThereFurther, isThere: false);
        AddCard(504, Texts.AccountKeepThereLabel, _there, isThereFurther, isThere: true);
    }

    // The player has to choose: a press beside the window does nothing.
    protected override void OnBlendClick()
    {
    }

    /// <summary>
    /// Tuples compare from left to right, so coins count only if level and stage are equal: (5, 2,
    /// 100) is further than (5, 1, 9000), because 2 &gt; 1.
    /// </summary>
    private static (int, int, long) Progress(GameSummaryResponse game) => (game.villageLevel, game.townHallStage, game.coins);

    private void AddCard(float left, TextKey title, GameSummaryResponse game, bool isFurther, bool isThere)
    {
        // Keeps the index inside the list, as the lookup below would throw outside it. With 20
        // skins, a villageLevel of 25 becomes 19, and the card shows 20 / 20.
        int level = Math.Clamp(game.villageLevel, 0, LevelSkins.All.Count - 1);
        // Null if no village has this skin. The card then shows the village icon instead.
        var townHall = _villages.TryGetVillageBySkin(LevelSkins.All[level], out var village)
            ? village.GetAsset(HouseBonus.TownHall, game.townHallStage)
            : null;
        Picture face = new(GuestProfileSettings.Unknown) { Place = (26, 256, 112, 112), IsRound = true };
        _sprites.LoadSpriteInto(face, game.avatarUrl);
        Panel.Add(new Picture(Pictures.WindowRow)
        {
            Place = (left, 290, 396, 672),
            Children =
            [
                new Label(title) { Font = Fonts.Heading, FontSize = 40, Place = (25, 24, 346, 52) },
                new Picture(Pictures.WindowView) { Place = (28, 86, 340, 272) },
                new Picture(townHall ?? Pictures.IconVillage) { Place = (53, 82, 290, 290) },
                face,
                new Picture(Pictures.IconVillage) { Place = (54, 388, 64, 64) },
                Number(string.Create(CultureInfo.InvariantCulture, $"{level + 1} / {LevelSkins.All.Count}"), 390, Fonts.Heading),
                new Picture(Pictures.IconCoin) { Place = (54, 458, 64, 64) },
                Number(StringFormatHelper.ConvertValueToThousedFormat(game.coins), 460, Fonts.Sum),
                new Button(isFurther ? Buttons.Green : Buttons.Blue, Texts.AccountKeepButton)
                {
                    Place = (38, 532, 320, 116), Pressed = () => Choose(isThere),
                },
            ],
        });
    }

    private static Label Number(string text, float top, FontStyle font) =>
        new(text) { Font = font, FontSize = 44, Align = TextAlign.Left, Place = (134, top, 210, 60) };

    private void Choose(bool isThere)
    {
        // Has to be set before Close, since GameChoice reads it once the window is closed.
        IsThereChosen = isThere;
        Close();
    }
}
