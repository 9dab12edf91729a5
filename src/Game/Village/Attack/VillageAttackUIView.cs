using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Attack;

/// <summary>What lies over a village under attack: its owner, friends to attack instead, and how it has ended.</summary>
public sealed class VillageAttackUIView : Node, IVillageUIView
{
    private const int Coins = 16;
    private const int CoinsFromShield = 6;
    private const float DustSettles = 0.5f;
    private const float SackHasLanded = 0.45f;
    private const float SumSize = 104;
    private const float SumStays = 1.1f;
    private const float CardFades = 0.2f;
    private const float ShakeTime = 0.25f;

    private readonly VillageEnemyUIView _enemyView = new();
    private readonly AttackEndPanel _endPanel = new();
    private readonly GlyphNumber _won = new(SumSize) { Y = (Stage.Height / 2) - VisitEndPanel.Top + SumSize, Visible = false };
    private readonly Node _front;
    private readonly Button _revengeButton;
    private readonly Button _friendsButton;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly ProjectBuildSettings _projectBuildSettings = null!;
    [Inject] private readonly EnemyVillageContainer _enemyVillage = null!;
    [Inject] private readonly VisitorNews _visitors = null!;
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly Live<AttackEnemyModel> _enemy = null!;
    [Inject] private readonly Live<IPlayerModel> _player = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    private GuardEffect _guard = null!;

    public VillageAttackUIView()
    {
        Anchor = Anchor.Stretch;
        _revengeButton = new Button(Buttons.Red.Small(), Texts.AttackRevenge)
        {
            Place = (40, 1760, 300, 112), Pressed = ShowVisitorsToAttack,
        };
        _friendsButton = new Button(Buttons.Blue.Small(), Texts.AttackFriends)
        {
            Place = (740, 1760, 300, 112), Pressed = ShowFriendToAttack,
        };
        _front = new Node { Anchor = Anchor.Stretch, Children = [_won] };
        Children = [_enemyView, _revengeButton, _friendsButton, _endPanel];
    }

    /// <summary>The player would rather attack this friend.</summary>
    public event Action<EnemyVillage.Opponent>? OnUserSelectedNewEnemy;

    public Button CloseButton => _endPanel.CloseButton;

    private PlayerPanel? Panel => _stage.Find<PlayerPanel>();

    private bool IsCaught => _enemyVillage.EnemyVillage is { IsDefenceCalledByDefencePet: true };

    /// <summary>Begins anew, for the village that is attacked now.</summary>
    public void Init()
    {
        var enemy = _enemy.Value;
        _enemyView.UpdateEnemyUI(enemy, enemy.Coin.CurrentValue, longestSum: long.MaxValue);
        _pictures.Load("raid").Forget();
        _pictures.Load("fx").Forget();
        ShowRevengeAndFriendsButtons();
        HideEndPanel();
    }

    public void HideRevengeAndFriendsButtons() => _revengeButton.Enabled = _friendsButton.Enabled = false;

    /// <summary>Keeps the balance and the rating on the counters as they are until the coins arrive.</summary>
    public void AwaitCoins() => Panel?.AwaitCoins();

    /// <summary>Lets a shield stop the stone that leaves this basket. A few coins fly to the player all the same.</summary>
    public void PlayGuardEffect(Node basket, long stolenCoins) => _guard.Play(basket, () => ShowBlocked(stolenCoins));

    /// <summary>The panel comes that says who has stopped the shot. A few coins fly to the player from its sack all the same.</summary>
    public void ShowBlocked(long stolenCoins)
    {
        ShowEndPanel(stolenCoins, guarded: true);
        Motions.Wait(SackHasLanded, () =>
        {
            Panel?.FlyCoins(CoinsFromShield, _endPanel.Sack.ToWindow(_endPanel.Sack.Rectangle.Center));
            if (IsCaught)
            {
                ShowSum(stolenCoins);
            }
        }).OwnedBy(this);
    }

    /// <summary>
    /// The village shakes, and the panel comes that says how the attack went. When the dust settles, coins burst out of the building and
    /// fly to the player.
    /// </summary>
    public void ShowHit(Node building, Node village, long stolenCoins)
    {
        Motions.Shake(ShakeTime, new Vector3(12, 18, 0), swing => Shake(village, swing), new Random(1), vibrato: 24).OwnedBy(village);
        Motions.Wait(DustSettles, () => Panel?.FlyCoins(Coins, building.ToWindow(building.Rectangle.Center))).OwnedBy(this);
        ShowEndPanel(stolenCoins, guarded: false);
    }

    public void HideEndPanel() => _endPanel.Hide();

    public void ShowEndPanel(long stolenCoins, bool guarded)
    {
        _endPanel.CanShare = !guarded && _projectBuildSettings.EnabledFacebookShare;
        _enemyView.FadeTo(0, CardFades, from: 1).OwnedBy(this);
        _stage.Find<VillageContainer>()?.Village?.CatapultView.FadeTo(0, CardFades).OwnedBy(this);
        ChooseFinishTextMessage(stolenCoins, guarded);
        _endPanel.Show();
    }

    /// <summary>Ends the visit: removes the event's handlers, and shows a balance that still waits for its coins.</summary>
    public void Dispose()
    {
        OnUserSelectedNewEnemy = null;
        Panel?.ShowCoins();
    }

    // The coins fly in front of all screens, and their sum stands in front of the coins.
    protected override void Created()
    {
        _guard = Insert(Children.Count - 1, new GuardEffect(_audioManager));
        _stage.Foreground.Add(_front);
    }

    protected override void Destroyed() => _front.Destroy();

    private void ChooseFinishTextMessage(long stolenCoins, bool guarded)
    {
        Markup coins = new($"<color=#FFFF00>{StringFormatHelper.ConvertValueToThousedFormat(stolenCoins)}</color>");
        if (!guarded)
        {
            _endPanel.Text.SetKey(Texts.AttackVillageWon1, coins);
        }
        else if (IsCaught)
        {
            _endPanel.Text.SetKey(Texts.AttackBlocked1, _enemyView.EnemyName);
        }
        else
        {
            _endPanel.Text.SetKey(Texts.AttackBlocked, _enemyView.EnemyName, coins);
        }
    }

    private void ShowRevengeAndFriendsButtons()
    {
        // A guest has no friends here yet, so both buttons would open an empty list.
        _revengeButton.Enabled = _friendsButton.Enabled = _projectBuildSettings.EnabledFacebookFriends;
        _revengeButton.LooksDisabled = _friendsButton.LooksDisabled = _player.Value.Profile.CurrentValue?.UserType != UserType.Facebook;
    }

    private void ShowFriendToAttack() =>
        LetChoose(_friendsButton, Texts.AttackFriendsTitle, Texts.AttackFriendsText, Figures.WaitingStone, static _ => true);

    // Lists the friends who have been in the player's own village, according to the latest news.
    private void ShowVisitorsToAttack()
    {
        string[] visitors = [.. _visitors.Visitors.Select(static visitor => visitor.Enemy.Name.CurrentValue)];
        LetChoose(
            _revengeButton, Texts.AttackRevenge, Texts.AttackRevengeText, Figures.WaitingGuard, friend => visitors.Contains(friend.Name));
    }

    private void LetChoose(Button button, TextKey title, TextKey empty, FigureId scene, Func<EnemyVillage.Opponent, bool> isMeant)
    {
        if (button.LooksDisabled)
        {
            button.Refuse();
            _audioManager.PlaySound(Sounds.Refuse);
            return;
        }

        var friends = _enemyVillage.EnemyVillage?.AvailableFriends ?? [];
        var window = _windowManager.Show(new VillageSelectFriendToAttackWindow(title, empty, scene, friends.Where(isMeant)));
        window.OnSelectedUserToAttack += friend => OnUserSelectedNewEnemy?.Invoke(friend);
    }

    // The village grows as far as it swings, so that its edges stay out of sight.
    private static void Shake(Node village, Vector3 swing)
    {
        village.Position = new Vector2(swing.X, swing.Y);
        village.Scale = 1 + (2 * Math.Max(Math.Abs(swing.X) / Stage.Width, Math.Abs(swing.Y) / Stage.Height));
    }

    // The panel's text doesn't tell what a caught stone has brought.
    private void ShowSum(long coins)
    {
        _won.Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        _front.MoveToTop();
        (_won.Visible, _won.Alpha) = (true, 1);
        _won.Pop();
        _won.FadeTo(0, CardFades).SetDelay(SumStays).OwnedBy(_won);
    }
}
