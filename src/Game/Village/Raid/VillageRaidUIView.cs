using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>What lies over a village that is raided: its pits, what has been found so far, and how it has ended.</summary>
public sealed class VillageRaidUIView : Node, IVillageUIView
{
    private const float TitleTime = 0.3f;

    private static readonly Vector2 PetBesidePit = new(-104, -40);

    private readonly Node _pitsRoot = new() { Anchor = Anchor.Stretch };
    private readonly TouchArea _uiBlocker = new() { Anchor = Anchor.Stretch, Enabled = false };
    private readonly VillageEnemyUIView _enemyView = new();
    private readonly GlyphNumber _foundCoinsText = new(92) { Anchor = Anchor.Top, Y = -384 };
    private readonly VillageRaidTriesCounter _triesCounter = new() { Anchor = Anchor.Bottom, Y = 110 };
    private readonly Node _endCongrat;
    private readonly RaidEndPanel _endPanel = new();
    private readonly PressBursts _presses = new();
    private readonly Label _noCoinsPopup = new(Texts.RaidEmptyLabel) { Font = Fonts.Spin, Place = (140, 560, 800, 120), Scale = 0 };
    [Inject] private readonly Live<RaidEnemyModel> _enemy = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    private Motion? _noCoinsSequence;

    public VillageRaidUIView()
    {
        Anchor = Anchor.Stretch;
        _endCongrat = new Node
        {
            Place = (90, 620, 900, 220),
            Scale = 0,
            Children =
            [
                new Picture(Pictures.FxParty) { Place = (-90, -500, 1080, 1080) },
                new Picture(Pictures.WindowRibbon) { Anchor = Anchor.Stretch },
                new Label(Texts.RaidPerfectTitle) { Font = Fonts.Title, Place = (180, 32, 540, 110) },
            ],
        };
        Children = [_pitsRoot, _uiBlocker, _endCongrat, _enemyView, _foundCoinsText, _triesCounter, _noCoinsPopup, _endPanel, _presses];
    }

    /// <summary>The player has pressed several times in a row.</summary>
    public event Action? OnDoubleClick
    {
        add => _presses.OnDoubleClick += value;
        remove => _presses.OnDoubleClick -= value;
    }

    public Button CloseButton => _endPanel.CloseButton;

    /// <summary>Begins anew with a pit at each of these places.</summary>
    public IReadOnlyList<RaidPitView> Init(RaidEnemyVillage village, IReadOnlyList<Node> places)
    {
        var enemy = _enemy.Value;
        _enemyView.Show(enemy, StringFormatHelper.ConvertValueToSuffixedFormat(enemy.Coin.CurrentValue * village.Multiplier, 1_000_000_000, 2));
        _triesCounter.Fill(village.AvailableDigs);
        _triesCounter.Enabled = true;
        _foundCoinsText.Text = "";
        _endPanel.Hide();
        _endCongrat.Scale = _noCoinsPopup.Scale = 0;
        _uiBlocker.Enabled = false;
        _pitsRoot.DestroyChildren();
        return [.. places.Select((place, id) => _pitsRoot.Add(new RaidPitView(id) { Anchor = place.Anchor, Position = place.Position, Size = place.Size }))];
    }

    public void UpdateFoundCoins(long coins) => _foundCoinsText.Text = coins == 0 ? "" : "+" + StringFormatHelper.ConvertValueToSuffixedFormat(coins, 1_000_000_000, 0);

    public void UpdateTriesCounter(int left) => _triesCounter.Show(left);

    /// <summary>Digs a pit up and shows what was in it. Meanwhile no other can be chosen.</summary>
    public async Task ShowDigging(RaidPitView pit, PitParameters find, long coins, bool quick)
    {
        _uiBlocker.Enabled = true;
        pit.ShowsHand = false;
        await pit.Dig(coins > 0, quick, PictureOf(find.gameObject));
        if (coins > 0 && !quick)
        {
            _audioManager.PlaySound(Sounds.CoinsFountain);
            await pit.ShowCoins(coins, this);
        }

        _uiBlocker.Enabled = false;
    }

    /// <summary>Brings the player's pet to a pit, where it digs.</summary>
    public RaidPetView ShowPet(RaidPitView pit)
    {
        var pet = _pitsRoot.Insert(0, new RaidPetView { Anchor = pit.Anchor, Position = pit.Position + PetBesidePit });
        pet.Init();
        pet.Action(null);
        pet.Show();
        return pet;
    }

    /// <summary>Says that there was nothing in the ground.</summary>
    public void ShowNoCoins()
    {
        _noCoinsSequence?.Kill();
        _noCoinsSequence = Motions.Sequence()
            .Wait(1)
            .Append(_noCoinsPopup.ScaleTo(1, 0.5f, from: 0).SetEase(Ease.BackOut))
            .Wait(0.5f)
            .Append(_noCoinsPopup.ScaleTo(0, 0.5f, from: 1))
            .OwnedBy(this);
    }

    /// <summary>Tells what was dug up, the pet's part apart.</summary>
    public void ShowEndPanel(long found, long additional, bool isPerfect)
    {
        string clear = StringFormatHelper.ConvertValueToThousedFormat(additional > 0 ? found - additional : found);
        string extra = additional > 0 ? $"(+{StringFormatHelper.ConvertValueToThousedFormat(additional)})" : "";
        _endPanel.Text.SetKey(Texts.RaidEndText, new Markup($"<color=#FFFF00>{clear}</color> {extra}".TrimEnd()), _enemyView.EnemyName);
        _triesCounter.Enabled = false;
        _endPanel.Show();
        if (isPerfect)
        {
            _endCongrat.ScaleTo(1, TitleTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
        }
    }

    public void HideTitle() => _endCongrat.Scale = 0;

    public void Dispose()
    {
        _noCoinsSequence?.Kill();
        _noCoinsPopup.Scale = 0;
        _pitsRoot.DestroyChildren();
    }

    private static PictureId? PictureOf(string chest) => chest switch
    {
        "" => (PictureId?)null,
        "chest_3" => Pictures.ResourceGoldenChest,
        "chest_2" => Pictures.ResourceSilverChest,
        _ => Pictures.ResourceWoodenChest,
    };
}
